<?xml version="1.0" encoding="UTF-8"?>
<!-- The records of the list as entries of a calendar. One of them stands for the plan of its month, others for days without fairs. -->
<xsl:stylesheet version="1.0" xmlns:xsl="http://www.w3.org/1999/XSL/Transform">
  <xsl:output method="xml" encoding="UTF-8" indent="no" omit-xml-declaration="yes"/>

  <xsl:template match="/Root">
    <xsl:apply-templates select="*"/>
  </xsl:template>

  <xsl:template match="*[plan_owner != '']">
    <xsl:variable name="month">
      <xsl:choose>
        <xsl:when test="contains(from_date, '/')"><xsl:value-of select="substring(from_date, 4, 2)"/></xsl:when>
        <xsl:otherwise>
          <xsl:variable name="before" select="substring-before('JanFebMarAprMayJunJulAugSepOctNovDec', substring(from_date, 4, 3))"/>
          <xsl:value-of select="format-number(string-length($before) div 3 + 1, '00')"/>
        </xsl:otherwise>
      </xsl:choose>
    </xsl:variable>
    <PLAN PERIOD="{substring(from_date, string-length(from_date) - 3)}{$month}" OWNER="{plan_owner}" STATUS="{plan_status}" MODE="E"/>
  </xsl:template>

  <xsl:template match="*[closed = 'Y']">
    <HOLIDAY DATE="{from_date}"/>
  </xsl:template>

  <xsl:template match="*">
    <ENTRY KEY="{fair_no}~fair~SEP~" PK="{fair_no}:" TITLE="{fair_name}" COLOR="GREEN" START="{normalize-space(concat(from_date, ' ', from_time))}" END="{normalize-space(concat(until_date, ' ', to_time))}" EDITABLE="Y" READONLY="N"/>
  </xsl:template>
</xsl:stylesheet>
