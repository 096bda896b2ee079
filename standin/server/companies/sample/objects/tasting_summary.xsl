<?xml version="1.0" encoding="UTF-8"?>
<!-- What a tasting looks like once it has been entered. -->
<xsl:stylesheet version="1.0" xmlns:xsl="http://www.w3.org/1999/XSL/Transform">
  <xsl:output method="html" encoding="UTF-8" indent="no"/>

  <xsl:template match="/">
    <xsl:apply-templates select="//Detail1[1]"/>
    <table class="table">
      <tr><th>Sample</th><th class="amount">Quantity</th></tr>
      <xsl:for-each select="//Detail2">
        <tr><td><xsl:value-of select="item_name"/></td><td class="amount"><xsl:value-of select="concat(quantity, ' ', unit)"/></td></tr>
      </xsl:for-each>
    </table>
    <xsl:if test="//Detail3">
      <table class="table">
        <tr><th>Wine</th><th class="amount">Price</th></tr>
        <xsl:for-each select="//Detail3">
          <tr><td><xsl:value-of select="wine_name"/></td><td class="amount"><xsl:value-of select="price"/></td></tr>
        </xsl:for-each>
      </table>
    </xsl:if>
  </xsl:template>

  <xsl:template match="Detail1">
    <!-- Without a network the name may be missing. -->
    <h2><xsl:value-of select="cust_name"/><xsl:if test="not(cust_name != '')"><xsl:value-of select="cust_code"/></xsl:if></h2>
    <p><xsl:value-of select="event_date"/></p>
  </xsl:template>
</xsl:stylesheet>
