<?xml version="1.0" encoding="UTF-8"?>
<xsl:stylesheet version="1.0" xmlns:xsl="http://www.w3.org/1999/XSL/Transform">
  <xsl:include href="row.xsl"/>

  <xsl:template match="Detail1">
    <xsl:call-template name="row">
      <xsl:with-param name="key" select="concat(cust_code, ':')"/>
      <xsl:with-param name="icon" select="'M12 2 2 12h20z'"/>
      <xsl:with-param name="name" select="cust_name"/>
      <xsl:with-param name="details" select="concat(city, ' ', country)"/>
    </xsl:call-template>
  </xsl:template>
</xsl:stylesheet>
