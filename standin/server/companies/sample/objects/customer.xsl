<?xml version="1.0" encoding="UTF-8"?>
<xsl:stylesheet version="1.0" xmlns:xsl="http://www.w3.org/1999/XSL/Transform">
  <xsl:include href="row.xsl"/>

  <xsl:template match="Detail1">
    <xsl:call-template name="row">
      <xsl:with-param name="key" select="concat(cust_code, ':')"/>
      <xsl:with-param name="state">
        <xsl:choose>
          <xsl:when test="balance &gt; credit_limit">warn store Over the limit</xsl:when>
          <xsl:otherwise>plain store</xsl:otherwise>
        </xsl:choose>
      </xsl:with-param>
      <xsl:with-param name="name" select="cust_name"/>
      <xsl:with-param name="details" select="concat(city, ', ', country)"/>
      <xsl:with-param name="amount" select="format-number(sum(balance[. != '']), '#,##0.00')"/>
      <xsl:with-param name="below" select="'open'"/>
    </xsl:call-template>
  </xsl:template>
</xsl:stylesheet>
