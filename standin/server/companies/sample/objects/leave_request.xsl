<?xml version="1.0" encoding="UTF-8"?>
<xsl:stylesheet version="1.0" xmlns:xsl="http://www.w3.org/1999/XSL/Transform">
  <xsl:include href="row.xsl"/>

  <xsl:template match="Detail1">
    <xsl:call-template name="row">
      <xsl:with-param name="key" select="concat(request_no, ':')"/>
      <xsl:with-param name="state">
        <xsl:choose>
          <xsl:when test="status = 'C'">good tree-palm Approved</xsl:when>
          <xsl:when test="status = 'X'">plain x Withdrawn</xsl:when>
          <xsl:otherwise>warn clock Requested</xsl:otherwise>
        </xsl:choose>
      </xsl:with-param>
      <xsl:with-param name="name" select="reason"/>
      <xsl:with-param name="details" select="concat(from_date, ' to ', to_date)"/>
    </xsl:call-template>
  </xsl:template>
</xsl:stylesheet>
