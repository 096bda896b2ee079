<?xml version="1.0" encoding="UTF-8"?>
<!-- What a leave request looks like once it has been entered. -->
<xsl:stylesheet version="1.0" xmlns:xsl="http://www.w3.org/1999/XSL/Transform">
  <xsl:output method="html" encoding="UTF-8" indent="no"/>

  <xsl:template match="/">
    <xsl:apply-templates select="//Detail1[1]"/>
  </xsl:template>

  <xsl:template match="Detail1">
    <h2><xsl:value-of select="reason"/><xsl:if test="not(reason != '')">Leave</xsl:if></h2>
    <table class="table">
      <tr><th>From</th><td class="amount"><xsl:value-of select="from_date"/></td></tr>
      <tr><th>To</th><td class="amount"><xsl:value-of select="to_date"/></td></tr>
    </table>
  </xsl:template>
</xsl:stylesheet>
