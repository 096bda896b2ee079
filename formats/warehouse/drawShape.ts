/** Copies a line, a dot or a number of a drawing onto a picture, as it looks on the page. */
export function drawShape(context: CanvasRenderingContext2D, shape: SVGElement): void {
  const { stroke, strokeWidth, fill, font } = getComputedStyle(shape)
  const at = (name: string): number => Number(shape.getAttribute(name))
  Object.assign(context, { strokeStyle: stroke, lineWidth: Number.parseFloat(strokeWidth), fillStyle: fill, font })
  context.beginPath()
  if (shape instanceof SVGTextElement) context.fillText(shape.textContent, at('x'), at('y'))
  else if (shape instanceof SVGCircleElement) {
    context.arc(at('cx'), at('cy'), at('r'), 0, 2 * Math.PI)
    context.fill()
    context.stroke()
  } else {
    context.moveTo(at('x1'), at('y1'))
    context.lineTo(at('x2'), at('y2'))
    context.stroke()
  }
}
