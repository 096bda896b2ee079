<?xml version="1.0" encoding="UTF-8"?>
<!-- What the rows of all lists have in common. -->
<xsl:stylesheet version="1.0" xmlns:xsl="http://www.w3.org/1999/XSL/Transform">
  <xsl:output method="html" encoding="UTF-8" indent="no"/>

  <!-- A record. "state" says how it is: a tone (good, warn, bad or plain), an icon, and words if there are any. -->
  <xsl:template name="row">
    <xsl:param name="key"/>
    <xsl:param name="state"/>
    <xsl:param name="name"/>
    <xsl:param name="details"/>
    <xsl:param name="amount"/>
    <xsl:param name="below"/>
    <xsl:variable name="tone" select="substring-before($state, ' ')"/>
    <xsl:variable name="icon" select="substring-before(concat(substring-after($state, ' '), ' '), ' ')"/>
    <xsl:variable name="word" select="substring-after(substring-after($state, ' '), ' ')"/>
    <div class="row" id="{$key}" onclick="getRowWisePkValue('{$key}')">
      <xsl:attribute name="feeddatajson"><xsl:call-template name="json"/></xsl:attribute>
      <span class="mark {$tone}"><xsl:call-template name="icon"><xsl:with-param name="name" select="$icon"/></xsl:call-template></span>
      <span>
        <strong><xsl:value-of select="$name"/></strong>
        <small>
          <xsl:if test="$word"><em class="{$tone}"><xsl:value-of select="$word"/></em> · </xsl:if>
          <xsl:value-of select="$details"/>
        </small>
      </span>
      <xsl:if test="$amount or $below">
        <span class="amount">
          <xsl:if test="$amount"><strong><xsl:value-of select="$amount"/></strong></xsl:if>
          <small><xsl:value-of select="$below"/></small>
        </span>
      </xsl:if>
    </div>
  </xsl:template>

  <!-- The values of the record, for scripts of the page. -->
  <xsl:template name="json">
    <xsl:text>{</xsl:text>
    <xsl:for-each select="*[name() != 'attribute']">
      <xsl:if test="position() &gt; 1">,</xsl:if>
      <xsl:value-of select="concat('&quot;', name(), '&quot;:&quot;')"/>
      <xsl:call-template name="escape"><xsl:with-param name="text" select="translate(., '&#9;&#10;&#13;', '   ')"/></xsl:call-template>
      <xsl:text>"</xsl:text>
    </xsl:for-each>
    <xsl:text>}</xsl:text>
  </xsl:template>

  <!-- A backslash before each quote and each backslash. -->
  <xsl:template name="escape">
    <xsl:param name="text"/>
    <xsl:variable name="sign" select="substring(translate($text, translate($text, '\&quot;', ''), ''), 1, 1)"/>
    <xsl:choose>
      <xsl:when test="$sign">
        <xsl:value-of select="concat(substring-before($text, $sign), '\', $sign)"/>
        <xsl:call-template name="escape"><xsl:with-param name="text" select="substring-after($text, $sign)"/></xsl:call-template>
      </xsl:when>
      <xsl:otherwise><xsl:value-of select="$text"/></xsl:otherwise>
    </xsl:choose>
  </xsl:template>

  <xsl:template name="icon">
    <xsl:param name="name"/>
    <svg xmlns="http://www.w3.org/2000/svg" class="icon" viewBox="0 0 24 24" aria-hidden="true"><xsl:choose>
      <xsl:when test="$name = 'pencil'"><path d="M21.174 6.812a1 1 0 0 0-3.986-3.987L3.842 16.174a2 2 0 0 0-.5.83l-1.321 4.352a.5.5 0 0 0 .623.622l4.353-1.32a2 2 0 0 0 .83-.497z"/><path d="m15 5 4 4"/></xsl:when>
      <xsl:when test="$name = 'clock'"><circle cx="12" cy="12" r="10"/><path d="M12 6v6l4 2"/></xsl:when>
      <xsl:when test="$name = 'check'"><path d="M20 6 9 17l-5-5"/></xsl:when>
      <xsl:when test="$name = 'truck'"><path d="M14 18V6a2 2 0 0 0-2-2H4a2 2 0 0 0-2 2v11a1 1 0 0 0 1 1h2"/><path d="M15 18H9"/><path d="M19 18h2a1 1 0 0 0 1-1v-3.65a1 1 0 0 0-.22-.624l-3.48-4.35A1 1 0 0 0 17.52 8H14"/><circle cx="17" cy="18" r="2"/><circle cx="7" cy="18" r="2"/></xsl:when>
      <xsl:when test="$name = 'archive'"><rect width="20" height="5" x="2" y="3" rx="1"/><path d="M4 8v11a2 2 0 0 0 2 2h12a2 2 0 0 0 2-2V8"/><path d="M10 12h4"/></xsl:when>
      <xsl:when test="$name = 'x'"><path d="M18 6 6 18"/><path d="m6 6 12 12"/></xsl:when>
      <xsl:when test="$name = 'store'"><path d="M15 21v-5a1 1 0 0 0-1-1h-4a1 1 0 0 0-1 1v5"/><path d="M17.774 10.31a1.12 1.12 0 0 0-1.549 0 2.5 2.5 0 0 1-3.451 0 1.12 1.12 0 0 0-1.548 0 2.5 2.5 0 0 1-3.452 0 1.12 1.12 0 0 0-1.549 0 2.5 2.5 0 0 1-3.77-3.248l2.889-4.184A2 2 0 0 1 7 2h10a2 2 0 0 1 1.653.873l2.895 4.192a2.5 2.5 0 0 1-3.774 3.244"/><path d="M4 10.95V19a2 2 0 0 0 2 2h12a2 2 0 0 0 2-2v-8.05"/></xsl:when>
      <xsl:when test="$name = 'package'"><path d="M11 21.73a2 2 0 0 0 2 0l7-4A2 2 0 0 0 21 16V8a2 2 0 0 0-1-1.73l-7-4a2 2 0 0 0-2 0l-7 4A2 2 0 0 0 3 8v8a2 2 0 0 0 1 1.73z"/><path d="M12 22V12"/><polyline points="3.29 7 12 12 20.71 7"/><path d="m7.5 4.27 9 5.15"/></xsl:when>
      <xsl:when test="$name = 'map-pinned'"><path d="M18 8c0 3.613-3.869 7.429-5.393 8.795a1 1 0 0 1-1.214 0C9.87 15.429 6 11.613 6 8a6 6 0 0 1 12 0"/><path d="M4.474 15h-.197a1 1 0 0 0-.969.753l-1.097 4.35a1.5 1.5 0 0 0 1.444 1.898L20.344 22a1.5 1.5 0 0 0 1.446-1.897l-1.098-4.35a1 1 0 0 0-.969-.753h-.197"/><circle cx="12" cy="8" r="2"/></xsl:when>
      <xsl:when test="$name = 'wine'"><path d="M8 22h8"/><path d="M7 10h10"/><path d="M12 15v7"/><path d="M12 15a5 5 0 0 0 5-5c0-2-.5-4-2-8H9c-1.5 4-2 6-2 8a5 5 0 0 0 5 5"/></xsl:when>
      <xsl:when test="$name = 'warehouse'"><path d="M18 21V10a1 1 0 0 0-1-1H7a1 1 0 0 0-1 1v11"/><path d="M22 19a2 2 0 0 1-2 2H4a2 2 0 0 1-2-2V8a2 2 0 0 1 1.132-1.803l7.95-3.974a2 2 0 0 1 1.837 0l7.948 3.974A2 2 0 0 1 22 8z"/><path d="M6 13h12"/><path d="M6 17h12"/></xsl:when>
      <xsl:when test="$name = 'heart-pulse'"><path d="M2 9.5a5.5 5.5 0 0 1 9.591-3.676.56.56 0 0 0 .818 0A5.49 5.49 0 0 1 22 9.5c0 2.29-1.5 4-3 5.5l-5.492 5.313a2 2 0 0 1-3 .019L5 15c-1.5-1.5-3-3.2-3-5.5"/><path d="M3.22 13H9.5l.5-1 2 4.5 2-7 1.5 3.5h5.27"/></xsl:when>
      <xsl:when test="$name = 'circle-alert'"><circle cx="12" cy="12" r="10"/><line x1="12" x2="12" y1="8" y2="12"/><line x1="12" x2="12.01" y1="16" y2="16"/></xsl:when>
    </xsl:choose></svg>
  </xsl:template>
</xsl:stylesheet>
