<?xml version="1.0" encoding="UTF-8"?>
<!-- What a visit report looks like once it has been entered. -->
<xsl:stylesheet version="1.0" xmlns:xsl="http://www.w3.org/1999/XSL/Transform">
  <xsl:output method="html" encoding="UTF-8" indent="no"/>

  <xsl:template match="/">
    <xsl:apply-templates select="//Detail1[1]"/>
  </xsl:template>

  <xsl:template match="Detail1">
    <!-- Without a network the name may be missing. -->
    <h2><xsl:value-of select="cust_name"/><xsl:if test="not(cust_name != '')"><xsl:value-of select="cust_code"/></xsl:if></h2>
    <p><xsl:value-of select="city"/></p>
    <table class="table">
      <tr><th>Date</th><td class="amount"><xsl:value-of select="visit_date"/></td></tr>
      <xsl:if test="purpose != ''">
        <tr><th>Purpose</th><td class="amount"><xsl:choose>
          <xsl:when test="purpose = 'T'">Tasting</xsl:when>
          <xsl:when test="purpose = 'P'">New prices</xsl:when>
          <xsl:when test="purpose = 'C'">Complaint</xsl:when>
          <xsl:otherwise>Stocktaking</xsl:otherwise>
        </xsl:choose></td></tr>
      </xsl:if>
    </table>
    <p><xsl:value-of select="result"/></p>
  </xsl:template>
</xsl:stylesheet>
