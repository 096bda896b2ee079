<?xml version="1.0" encoding="UTF-8"?>
<xsl:stylesheet version="1.0" xmlns:xsl="http://www.w3.org/1999/XSL/Transform">
  <xsl:include href="row.xsl"/>

  <xsl:template match="Detail1">
    <xsl:call-template name="row">
      <xsl:with-param name="key" select="concat(visit_no, ':')"/>
      <xsl:with-param name="state">
        <xsl:choose>
          <xsl:when test="status = 'C'">good map-pinned Confirmed</xsl:when>
          <xsl:otherwise>plain pencil Draft</xsl:otherwise>
        </xsl:choose>
      </xsl:with-param>
      <xsl:with-param name="name" select="cust_name"/>
      <xsl:with-param name="details" select="concat(city, ' · ', visit_no)"/>
      <xsl:with-param name="below" select="visit_date"/>
    </xsl:call-template>
  </xsl:template>
</xsl:stylesheet>
