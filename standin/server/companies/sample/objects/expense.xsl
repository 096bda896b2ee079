<?xml version="1.0" encoding="UTF-8"?>
<xsl:stylesheet version="1.0" xmlns:xsl="http://www.w3.org/1999/XSL/Transform">
  <xsl:include href="row.xsl"/>

  <!-- Claims have pictures by what they are for, as far as the company has drawn some. -->
  <xsl:template match="Detail1">
    <xsl:variable name="picture">
      <xsl:choose>
        <xsl:when test="contains(purpose, 'Train') or contains(purpose, 'Ferry') or contains(purpose, 'Hotel')">trip</xsl:when>
        <xsl:otherwise>claim</xsl:otherwise>
      </xsl:choose>
    </xsl:variable>
    <div class="row" id="{claim_no}:" onclick="getRowWisePkValue('{claim_no}:')">
      <xsl:attribute name="feeddatajson"><xsl:call-template name="json"/></xsl:attribute>
      <span class="mark square solid"><img class="icon menuImg" src="/vetra/images/menuImages/mob/{$picture}.png" onerror="setDefltMenuImg(this)" alt=""/></span>
      <span>
        <strong><xsl:value-of select="purpose"/></strong>
        <small>
          <xsl:value-of select="concat(employee, ' · ', claim_date, ' ')"/>
          <xsl:if test="amount &gt; 1000"><xsl:call-template name="limit"/></xsl:if>
        </small>
      </span>
      <span class="amount">
        <strong><xsl:value-of select="format-number(amount, '#,##0.00')"/></strong>
        <small><xsl:value-of select="claim_no"/></small>
      </span>
    </div>
  </xsl:template>

  <!-- A mark, and what it means for whoever points to it. -->
  <xsl:template name="limit">
    <em class="isErrorFormField warn" onmouseover="displayMessageInCompact(this, this.nextElementSibling)"
      onmouseout="displayNoneInCompact(this, this.nextElementSibling)"/>
    <em class="warn" style="display: none">Over 1,000.00: the branch has to approve it</em>
  </xsl:template>
</xsl:stylesheet>
