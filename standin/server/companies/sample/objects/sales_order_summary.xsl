<?xml version="1.0" encoding="UTF-8"?>
<!-- What an order looks like once it has been entered. -->
<xsl:stylesheet version="1.0" xmlns:xsl="http://www.w3.org/1999/XSL/Transform">
  <xsl:output method="html" encoding="UTF-8" indent="no"/>

  <xsl:template match="/">
    <xsl:apply-templates select="//Detail1[1]"/>
    <table class="table">
      <tr><th>Item</th><th class="amount">Quantity</th><th class="amount">EUR</th></tr>
      <xsl:apply-templates select="//Detail2"/>
      <!-- Without a network a price may be missing, and half a total is a wrong one. -->
      <xsl:if test="//Detail2 and not(//Detail2[not(amount != '')])">
        <xsl:variable name="sum" select="sum(//Detail2/amount[. != ''])"/>
        <xsl:variable name="less" select="$sum * sum(//Detail1/discount[. != '']) div 100"/>
        <xsl:if test="$less != 0">
          <tr><td colspan="2">Discount of <xsl:value-of select="//Detail1/discount"/> %</td><td class="amount"><xsl:value-of select="format-number(-$less, '#,##0.00')"/></td></tr>
        </xsl:if>
        <tr class="total"><td colspan="2">Total EUR</td><td class="amount"><xsl:value-of select="format-number($sum - $less, '#,##0.00')"/></td></tr>
      </xsl:if>
    </table>
    <xsl:if test="//Detail1/delivery_note != ''"><p><xsl:value-of select="//Detail1/delivery_note"/></p></xsl:if>
  </xsl:template>

  <xsl:template match="Detail1">
    <h2><xsl:value-of select="cust_name"/><xsl:if test="not(cust_name != '')"><xsl:value-of select="cust_code"/></xsl:if></h2>
    <xsl:if test="city != ''"><p><xsl:value-of select="city"/></p></xsl:if>
    <table class="table">
      <tr><th>Order date</th><td class="amount"><xsl:value-of select="order_date"/></td></tr>
      <xsl:if test="delivery_date != ''"><tr><th>Delivery date</th><td class="amount"><xsl:value-of select="delivery_date"/></td></tr></xsl:if>
      <xsl:if test="terms != ''"><tr><th>Payment terms</th><td class="amount"><xsl:value-of select="terms"/></td></tr></xsl:if>
      <xsl:if test="shipping != ''">
        <tr><th>Shipping</th><td class="amount"><xsl:choose>
          <xsl:when test="shipping = 'L'">Own lorry, cooled</xsl:when>
          <xsl:when test="shipping = 'P'">Parcel service</xsl:when>
          <xsl:otherwise>Collected by the customer</xsl:otherwise>
        </xsl:choose></td></tr>
      </xsl:if>
    </table>
  </xsl:template>

  <xsl:template match="Detail2">
    <tr>
      <td><xsl:value-of select="item_name"/><xsl:if test="not(item_name != '')"><xsl:value-of select="item_code"/></xsl:if></td>
      <td class="amount"><xsl:value-of select="quantity"/></td>
      <td class="amount"><xsl:if test="amount != ''"><xsl:value-of select="format-number(amount, '#,##0.00')"/></xsl:if></td>
    </tr>
    <xsl:apply-templates select="//Detail3[line_no = current()/line_no]"/>
  </xsl:template>

  <xsl:template match="Detail3">
    <tr>
      <td><small>Delivered on <xsl:value-of select="delivered_on"/><xsl:if test="remark != ''">: <xsl:value-of select="remark"/></xsl:if></small></td>
      <td class="amount"><small><xsl:value-of select="delivered"/></small></td>
      <td></td>
    </tr>
  </xsl:template>
</xsl:stylesheet>
