<?xml version="1.0" encoding="UTF-8"?>
<!-- What a return of goods looks like once it has been entered. -->
<xsl:stylesheet version="1.0" xmlns:xsl="http://www.w3.org/1999/XSL/Transform">
  <xsl:output method="html" encoding="UTF-8" indent="no"/>

  <xsl:template match="/">
    <xsl:apply-templates select="//Detail1[1]"/>
    <table class="table">
      <tr><th>Item</th><th class="amount">Quantity</th><th class="amount">EUR</th></tr>
      <xsl:apply-templates select="//Detail2"/>
    </table>
    <p><xsl:value-of select="//Detail3/reason"/></p>
  </xsl:template>

  <xsl:template match="Detail1">
    <h2><xsl:value-of select="cust_name"/><xsl:if test="not(cust_name != '')"><xsl:value-of select="cust_code"/></xsl:if></h2>
    <p>Picked up on <xsl:value-of select="return_date"/></p>
  </xsl:template>

  <xsl:template match="Detail2">
    <tr>
      <td><xsl:value-of select="item_name"/><xsl:if test="not(item_name != '')"><xsl:value-of select="item_code"/></xsl:if></td>
      <td class="amount"><xsl:value-of select="quantity"/></td>
      <td class="amount"><xsl:if test="amount != ''"><xsl:value-of select="format-number(amount, '#,##0.00')"/></xsl:if></td>
    </tr>
  </xsl:template>
</xsl:stylesheet>
