<?xml version="1.0" encoding="UTF-8"?>
<!-- What the rows of all lists have in common. -->
<xsl:stylesheet version="1.0" xmlns:xsl="http://www.w3.org/1999/XSL/Transform">
  <xsl:output method="html" encoding="UTF-8" indent="no"/>

  <!-- A record in the list: a mark and a word say how it is, an amount stands right where it has one. -->
  <xsl:template name="row">
    <xsl:param name="key"/>
    <xsl:param name="tone"/>
    <xsl:param name="icon"/>
    <xsl:param name="name"/>
    <xsl:param name="word"/>
    <xsl:param name="details"/>
    <xsl:param name="amount"/>
    <xsl:param name="below"/>
    <div class="row" id="{$key}" onclick="getRowWisePkValue('{$key}')">
      <xsl:attribute name="feeddatajson"><xsl:call-template name="json"/></xsl:attribute>
      <span class="mark {$tone}">
        <svg xmlns="http://www.w3.org/2000/svg" class="icon" viewBox="0 0 24 24" aria-hidden="true"><path d="{$icon}"/></svg>
      </span>
      <span>
        <strong><xsl:value-of select="$name"/></strong>
        <small>
          <xsl:if test="$word"><em class="{$tone}"><xsl:value-of select="$word"/></em> · </xsl:if>
          <xsl:value-of select="$details"/>
        </small>
      </span>
      <xsl:if test="$amount">
        <span class="amount"><strong><xsl:value-of select="$amount"/></strong><small><xsl:value-of select="$below"/></small></span>
      </xsl:if>
    </div>
  </xsl:template>

  <!-- The values of the record, for scripts of the page. -->
  <xsl:template name="json">
    <xsl:text>{</xsl:text>
    <xsl:for-each select="*[name() != 'attribute']">
      <xsl:if test="position() > 1">,</xsl:if>
      <xsl:value-of select="concat('&quot;', name(), '&quot;:&quot;')"/>
      <xsl:call-template name="escape"><xsl:with-param name="text" select="string()"/></xsl:call-template>
      <xsl:text>"</xsl:text>
    </xsl:for-each>
    <xsl:text>}</xsl:text>
  </xsl:template>

  <!-- A backslash before each quote and each backslash; a new line becomes a blank. -->
  <xsl:template name="escape">
    <xsl:param name="text"/>
    <xsl:variable name="signs" select="translate($text, translate($text, '\&quot;', ''), '')"/>
    <xsl:choose>
      <xsl:when test="$signs">
        <xsl:variable name="sign" select="substring($signs, 1, 1)"/>
        <xsl:value-of select="concat(translate(substring-before($text, $sign), '&#9;&#10;&#13;', '   '), '\', $sign)"/>
        <xsl:call-template name="escape"><xsl:with-param name="text" select="substring-after($text, $sign)"/></xsl:call-template>
      </xsl:when>
      <xsl:otherwise><xsl:value-of select="translate($text, '&#9;&#10;&#13;', '   ')"/></xsl:otherwise>
    </xsl:choose>
  </xsl:template>
</xsl:stylesheet>
