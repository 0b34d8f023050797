-- A small panel over the home screen: what can be switched on and off. It is kept from one start to the next.

local switches = {
  { name = 'Music', key = 'settings/music', parameter = 'VolumeBGM' },
  { name = 'Sounds', key = 'settings/sounds', parameter = 'VolumeSFX' },
}
local silent = -80

local settings = {}
local panel

local function apply(row)
  local world = Engine.World.Current
  world.Device.Mixer:Set(row.parameter, world.Device.Preferences:GetInt(row.key, 1) == 1 and 0 or silent)
end

function settings.restore()
  for _, row in ipairs(switches) do apply(row) end
end

function settings.close()
  if not panel then return false end
  panel:Destroy()
  panel = nil
  return true
end

function settings.open(widgets)
  if panel then return end
  local world = Engine.World.Current
  local canvas = Kit.Widgets.Canvas(world, 'Settings', 10)
  panel = canvas.Object

  local shade = world:Create('Shade', canvas.Transform, Engine.Image):Get(Engine.Image)
  shade.Color = Engine.Color.Rgb(0x2E2145, 0.55)
  shade.Rectangle:Fill()
  shade.Object:Add(Engine.PointerListeners):On(Engine.PointerEventKind.Click):Add(settings.close)

  local sheet = widgets:Panel(canvas.Transform)
  local height = 64 + 84 * #switches
  sheet.Rectangle:Pin(0.5, 0.5):Put(0, 40, 520, height + 136)
  widgets:Cloth(sheet.Transform, 'Settings', 34, Kit.Tone.Plum).Rectangle:At(90, -30, 340, 68)
  for i, row in ipairs(switches) do
    local y = 74 + (i - 1) * 84
    widgets:Label(sheet.Transform, row.name, 28).Rectangle:At(48, y, 260, 60)
    local switch = widgets:Switch(sheet.Transform, world.Device.Preferences:GetInt(row.key, 1) == 1)
    switch.Transform:Pin(1, 1)
    switch.Transform.AnchoredPosition = Vector2(-48, -y - 8)
    switch.Changed:Add(function(on)
      world.Device.Preferences:Set(row.key, on and 1 or 0)
      apply(row)
    end)
  end
  local done = widgets:Button(sheet.Transform, 'Done', Kit.Tone.Marigold, Vector2(260, 80), 34)
  done.Rectangle:At(130, height + 20, 260, 80)
  done.Clicked:Add(settings.close)
  sheet.Transform.LocalScale = Vector3(0.8, 0.8, 1)
  Engine.TransformTweens.ScaleTo(sheet.Transform, 1, 0.28):Ease(Engine.Ease.BackOut)
end

return settings
