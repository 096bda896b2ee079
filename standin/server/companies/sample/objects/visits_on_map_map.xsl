<?xml version="1.0" encoding="UTF-8"?>
<!-- What the window of a pin tells. -->
<xsl:stylesheet version="1.0" xmlns:xsl="http://www.w3.org/1999/XSL/Transform">
  <xsl:output method="html" encoding="UTF-8" indent="no"/>

  <xsl:template match="/Root">
    <div class="iw-content">
      <strong><xsl:value-of select="visit/cust_name"/></strong>
      <p><xsl:value-of select="concat(visit/visit_date, ' · ', visit/visit_no)"/></p>
      <xsl:if test="visit_location"><p><xsl:value-of select="concat(visit_location/label, visit_location/value)"/></p></xsl:if>
    </div>
  </xsl:template>
</xsl:stylesheet>
