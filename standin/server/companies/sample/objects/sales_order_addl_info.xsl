<?xml version="1.0" encoding="UTF-8"?>
<!-- What whoever writes an order wants to know of an item. -->
<xsl:stylesheet version="1.0" xmlns:xsl="http://www.w3.org/1999/XSL/Transform">
  <xsl:output method="html" encoding="UTF-8" indent="no"/>

  <xsl:template match="/item">
    <table class="table">
      <tr><th>Category</th><td><xsl:value-of select="category"/></td></tr>
      <tr><th>Sold by the</th><td><xsl:value-of select="unit"/></td></tr>
      <tr><th>In stock</th><td><xsl:value-of select="stock"/></td></tr>
      <tr><th>Barcode</th><td><xsl:value-of select="barcode"/></td></tr>
    </table>
  </xsl:template>
</xsl:stylesheet>
