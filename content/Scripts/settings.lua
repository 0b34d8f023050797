-- What can be switched on and off. It is kept from one start to the next.

local overlay = require 'overlay'

local switches = {
  { name = 'Music', key = 'settings/music', parameter = 'VolumeBGM' },
  { name = 'Sounds', key = 'settings/sounds', parameter = 'VolumeSFX' },
}
local silent = -80

local settings = {}

local function apply(row)
  local world = Engine.World.Current
  world.Device.Mixer:Set(row.parameter, world.Device.Preferences:GetInt(row.key, 1) == 1 and 0 or silent)
end

function settings.restore()
  for _, row in ipairs(switches) do apply(row) end
end

function settings.open(widgets, open_workshop)
  local world = Engine.World.Current
  local height = 64 + 84 * #switches
  local sheet = overlay.open(widgets, 'Settings', 'Settings', 520, height + 228)
  if not sheet then return end
  for i, row in ipairs(switches) do
    local y = 74 + (i - 1) * 84
    widgets:Label(sheet, row.name, 28).Rectangle:At(48, y, 260, 60)
    local switch = widgets:Switch(sheet, world.Device.Preferences:GetInt(row.key, 1) == 1)
    switch.Transform:Pin(1, 1)
    switch.Transform.AnchoredPosition = Vector2(-48, -y - 8)
    switch.Changed:Add(function(on)
      world.Device.Preferences:Set(row.key, on and 1 or 0)
      apply(row)
    end)
  end
  -- Where one sees how everything is made.
  local workshop = widgets:Button(sheet, 'Workshop', Kit.Tone.Sand, Vector2(260, 72), 28, 'wrench')
  workshop.Object.Name = 'Workshop'
  workshop.Rectangle:At(130, height + 20, 260, 72)
  workshop.Clicked:Add(function()
    overlay.close()
    open_workshop()
  end)
  local done = widgets:Button(sheet, 'Done', Kit.Tone.Marigold, Vector2(260, 80), 34)
  done.Rectangle:At(130, height + 112, 260, 80)
  done.Clicked:Add(overlay.close)
end

return settings
