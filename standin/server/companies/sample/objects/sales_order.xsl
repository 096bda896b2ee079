<?xml version="1.0" encoding="UTF-8"?>
<xsl:stylesheet version="1.0" xmlns:xsl="http://www.w3.org/1999/XSL/Transform">
  <xsl:include href="row.xsl"/>

  <xsl:template match="Detail1">
    <xsl:call-template name="row">
      <xsl:with-param name="key" select="concat(order_no, ':')"/>
      <xsl:with-param name="state">
        <xsl:choose>
          <xsl:when test="status = 'D'">plain pencil Draft</xsl:when>
          <xsl:when test="status = 'K'">warn clock Credit check</xsl:when>
          <xsl:when test="status = 'C'">good check Confirmed</xsl:when>
          <xsl:when test="status = 'S'">good truck Delivered</xsl:when>
          <xsl:when test="status = 'L'">plain archive Closed</xsl:when>
          <xsl:otherwise>plain x Cancelled</xsl:otherwise>
        </xsl:choose>
      </xsl:with-param>
      <xsl:with-param name="name" select="cust_name"/>
      <xsl:with-param name="details" select="order_no"/>
      <xsl:with-param name="amount" select="format-number(amount, '#,##0.00')"/>
      <xsl:with-param name="below" select="order_date"/>
    </xsl:call-template>
  </xsl:template>
</xsl:stylesheet>
