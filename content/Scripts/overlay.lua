-- A panel over the home screen, with its title on cloth. One at a time; a touch beside it or the back key closes it.

local overlay = {}
local panel

function overlay.close()
  if not panel then return false end
  panel:Destroy()
  panel = nil
  return true
end

-- The inside of a new panel, to be filled; nothing when one is open already.
function overlay.open(widgets, name, title, width, height)
  if panel then return end
  local world = Engine.World.Current
  local canvas = Kit.Widgets.Canvas(world, name, 10)
  panel = canvas.Object

  local shade = world:Create('Shade', canvas.Transform, Engine.Image):Get(Engine.Image)
  shade.Color = Engine.Color.Rgb(0x2E2145, 0.55)
  shade.Rectangle:Fill()
  shade.Object:Add(Engine.PointerListeners):On(Engine.PointerEventKind.Click):Add(overlay.close)

  local sheet = widgets:Panel(canvas.Transform)
  sheet.Rectangle:Pin(0.5, 0.5):Put(0, 40, width, height)
  widgets:Cloth(sheet.Transform, title, 34, Kit.Tone.Plum).Rectangle:At((width - 360) / 2, -30, 360, 68)
  sheet.Transform.LocalScale = Vector3(0.8, 0.8, 1)
  Engine.TransformTweens.ScaleTo(sheet.Transform, 1, 0.28):Ease(Engine.Ease.BackOut)
  return sheet.Transform
end

return overlay
