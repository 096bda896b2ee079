<?xml version="1.0" encoding="UTF-8"?>
<xsl:stylesheet version="1.0" xmlns:xsl="http://www.w3.org/1999/XSL/Transform">
  <xsl:include href="row.xsl"/>

  <xsl:template match="Detail1">
    <xsl:call-template name="row">
      <xsl:with-param name="key" select="concat(item_code, ':')"/>
      <xsl:with-param name="state">
        <xsl:choose>
          <xsl:when test="stock = 0">bad package Out of stock</xsl:when>
          <xsl:otherwise><xsl:value-of select="concat('plain package ', stock, ' in stock')"/></xsl:otherwise>
        </xsl:choose>
      </xsl:with-param>
      <xsl:with-param name="name" select="item_name"/>
      <xsl:with-param name="details" select="concat(category, ' · ', item_code)"/>
      <xsl:with-param name="amount" select="format-number(price, '#,##0.00')"/>
      <xsl:with-param name="below" select="concat('a ', unit)"/>
    </xsl:call-template>
  </xsl:template>
</xsl:stylesheet>
