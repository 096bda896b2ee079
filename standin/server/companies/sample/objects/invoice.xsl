<?xml version="1.0" encoding="UTF-8"?>
<xsl:stylesheet version="1.0" xmlns:xsl="http://www.w3.org/1999/XSL/Transform">
  <xsl:include href="row.xsl"/>

  <xsl:template match="Detail1">
    <xsl:call-template name="row">
      <xsl:with-param name="key" select="concat(invoice_no, ':')"/>
      <xsl:with-param name="state">
        <xsl:choose>
          <xsl:when test="status = 'P'">good check Paid</xsl:when>
          <xsl:when test="status = 'R'">warn circle-alert Reminded</xsl:when>
          <xsl:otherwise>plain clock Open</xsl:otherwise>
        </xsl:choose>
      </xsl:with-param>
      <xsl:with-param name="name" select="cust_name"/>
      <xsl:with-param name="details" select="invoice_no"/>
      <xsl:with-param name="amount" select="format-number(amount, '#,##0.00')"/>
      <xsl:with-param name="below" select="invoice_date"/>
    </xsl:call-template>
  </xsl:template>
</xsl:stylesheet>
