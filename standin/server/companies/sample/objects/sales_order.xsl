<?xml version="1.0" encoding="UTF-8"?>
<xsl:stylesheet version="1.0" xmlns:xsl="http://www.w3.org/1999/XSL/Transform">
  <xsl:include href="row.xsl"/>

  <xsl:template match="Detail1">
    <xsl:variable name="tone">
      <xsl:choose>
        <xsl:when test="status = 'C' or status = 'S'">good</xsl:when>
        <xsl:when test="status = 'K'">warn</xsl:when>
      </xsl:choose>
    </xsl:variable>
    <xsl:variable name="word">
      <xsl:choose>
        <xsl:when test="status = 'D'">Draft</xsl:when>
        <xsl:when test="status = 'K'">Credit check</xsl:when>
        <xsl:when test="status = 'C'">Confirmed</xsl:when>
        <xsl:when test="status = 'S'">Delivered</xsl:when>
        <xsl:otherwise>Cancelled</xsl:otherwise>
      </xsl:choose>
    </xsl:variable>
    <xsl:variable name="icon">
      <xsl:choose>
        <xsl:when test="status = 'C'">M20 6 9 17l-5-5</xsl:when>
        <xsl:when test="status = 'X'">M18 6 6 18M6 6l12 12</xsl:when>
        <xsl:when test="status = 'K'">M12 6v6l4 2M12 2a10 10 0 1 0 0 20 10 10 0 0 0 0-20</xsl:when>
        <xsl:when test="status = 'S'">M14 18V6a2 2 0 0 0-2-2H4a2 2 0 0 0-2 2v11a1 1 0 0 0 1 1h2M15 18H9M19 18h2a1 1 0 0 0 1-1v-3.65a1 1 0 0 0-.22-.624l-3.48-4.35A1 1 0 0 0 17.52 8H14M17 16a2 2 0 1 0 0 4 2 2 0 0 0 0-4M7 16a2 2 0 1 0 0 4 2 2 0 0 0 0-4</xsl:when>
        <xsl:otherwise>M21.174 6.812a1 1 0 0 0-3.986-3.987L3.842 16.174a2 2 0 0 0-.5.83l-1.321 4.352a.5.5 0 0 0 .623.622l4.353-1.32a2 2 0 0 0 .83-.497zM15 5l4 4</xsl:otherwise>
      </xsl:choose>
    </xsl:variable>
    <xsl:call-template name="row">
      <xsl:with-param name="key" select="concat(order_no, ':')"/>
      <xsl:with-param name="tone" select="string($tone)"/>
      <xsl:with-param name="icon" select="string($icon)"/>
      <xsl:with-param name="name" select="cust_name"/>
      <xsl:with-param name="word" select="string($word)"/>
      <xsl:with-param name="details" select="order_no"/>
      <xsl:with-param name="amount" select="format-number(amount, '#,##0.00')"/>
      <xsl:with-param name="below">
        <xsl:value-of select="line_count"/> line<xsl:if test="line_count != 1">s</xsl:if>
      </xsl:with-param>
    </xsl:call-template>
  </xsl:template>
</xsl:stylesheet>
