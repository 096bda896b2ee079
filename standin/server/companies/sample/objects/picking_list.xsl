<?xml version="1.0" encoding="UTF-8"?>
<xsl:stylesheet version="1.0" xmlns:xsl="http://www.w3.org/1999/XSL/Transform">
  <xsl:include href="row.xsl"/>

  <xsl:template match="Detail1">
    <xsl:call-template name="row">
      <xsl:with-param name="key" select="concat(pick_no, ':')"/>
      <xsl:with-param name="state" select="'plain warehouse'"/>
      <xsl:with-param name="name" select="concat('Picking list ', pick_no)"/>
      <xsl:with-param name="details" select="concat(pick_date, ' · ', ramp)"/>
    </xsl:call-template>
  </xsl:template>
</xsl:stylesheet>
