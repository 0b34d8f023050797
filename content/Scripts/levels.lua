-- The levels of a game, with the stars that were earned in each. All that were won, and the next one, can be played.

local overlay, toybox = require 'overlay', require 'toybox'
local columns, side, gap = 4, 118, 16

local levels = {}

-- "choose" gets the number of a level.
function levels.open(widgets, entry, choose)
  local world = Engine.World.Current
  local memory = world.Device.Preferences
  local rows = math.ceil(entry.levels / columns)
  local shown = math.min(rows, 6)
  local width = 56 + columns * side + (columns - 1) * gap
  local height = 64 + shown * (side + gap) + (rows > shown and 40 or 24)
  local sheet = overlay.open(widgets, 'Levels', entry.name, width, height)
  if not sheet then return end

  -- Many levels scroll, and begin where the player is.
  local mask = world:Create('View', sheet, Engine.Rectangle, Engine.RectangleMask, Engine.TouchArea, Engine.ScrollView)
  mask.Transform:At(0, 54, width, height - 78)
  local list = world:Create('List', mask.Transform, Engine.Rectangle).Transform
  list:Pin(0.5, 1):Put(0, 0, width, rows * (side + gap) + 16)
  local view = mask:Get(Engine.ScrollView)
  view.Content, view.IsHorizontal = list, false
  if rows > shown then view.VerticalPosition = 1 - (toybox.next_level(entry) - 1) // columns / (rows - 1) end

  for level = 1, entry.levels do
    local is_open = level <= entry.won + 1
    local button = widgets:Button(list, is_open and tostring(level) or '', is_open and level > entry.won and Kit.Tone.Marigold or Kit.Tone.Sand, Vector2(side, side), 42)
    button.Object.Name = 'Level ' .. level
    button.Rectangle:At(28 + (level - 1) % columns * (side + gap), 12 + (level - 1) // columns * (side + gap), side, side)
    if is_open then
      button.Clicked:Add(function()
        world.Sounds:Play 'tap 2'
        overlay.close()
        choose(level)
      end)
    else
      button.IsInteractive = false
      widgets:Icon(button.Transform, 'lock', 44, Engine.Color.Rgb(0x75678C, 0.6)).Rectangle:At(37, 32, 44, 44)
    end
    local stars = memory:GetInt('games/' .. entry.page .. '/stars ' .. level)
    for i = 1, level <= entry.won and 3 or 0 do
      local star = widgets:Show(button.Transform, world.Assets:Get 'portraits/star', 'Star')
      star.Rectangle:At(17 + (i - 1) * 28, 72, 28, 28)
      if i > stars then star.Opacity = 0.25 end
    end
  end
end

return levels
