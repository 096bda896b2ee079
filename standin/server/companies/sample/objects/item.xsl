<?xml version="1.0" encoding="UTF-8"?>
<xsl:stylesheet version="1.0" xmlns:xsl="http://www.w3.org/1999/XSL/Transform">
  <xsl:include href="row.xsl"/>

  <xsl:template match="Detail1">
    <xsl:call-template name="row">
      <xsl:with-param name="key" select="concat(item_code, ':')"/>
      <xsl:with-param name="icon" select="'M4 4h16v16H4z'"/>
      <xsl:with-param name="name" select="item_name"/>
      <xsl:with-param name="details" select="concat(item_code, ' ', unit)"/>
    </xsl:call-template>
  </xsl:template>
</xsl:stylesheet>
