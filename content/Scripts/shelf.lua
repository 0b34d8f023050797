-- The sheet with tiles on the lower half of the home screen: first the games, behind a small sign the galleries.

local toybox = require 'toybox'

local columns, width, height = 3, 216, 208
local across, down = 228, 222
local head = 84

local shelves = {
  { group = 'games', title = 'Toy box' },
  { group = 'gallery', title = 'Workshop' },
}

local shelf = {}
local world, widgets, sheet, title, tabs, view, content, open
local signs = {}
local current, kind = shelves[1], nil
local entries, tiles = {}, {}
local hop_in = 3

local function has_games() return #toybox.list 'games' > 0 end

local function kinds_of(list)
  local kinds, known = {}, {}
  for _, entry in ipairs(list) do
    if entry.kind and not known[entry.kind] then
      known[entry.kind] = true
      kinds[#kinds + 1] = entry.kind
    end
  end
  return kinds
end

local function tag(tile, text, tone, right)
  local made = widgets:Show(tile, 'tag/' .. tone, 'Tag')
  local label = widgets:Label(made.Transform, text, 18, Engine.Color.White, Engine.TextAlignment.MiddleCenter)
  label.Rectangle:Fill()
  local long = 24 + 10 * #text
  made.Rectangle:At(right and width - long + 6 or 10, right and -8 or 10, long, right and 34 or 28)
end

local function add_tile(entry, index)
  local ground = widgets:Show(content, 'tile/' .. entry.color, entry.name)
  ground.Rectangle:At(24 + (index - 1) % columns * across, 14 + (index - 1) // columns * down, width, height)
  ground.CatchesPointer = true
  local button = ground.Object:Add(Kit.SlabButton)
  button.Transition = Engine.Transition.None

  widgets:Show(ground.Transform, 'effect/glow', 'Glow').Rectangle:At(10, -12, 196, 196)
  widgets:Show(ground.Transform, 'effect/shadow', 'Shadow').Rectangle:At(43, 122, 130, 28)
  local toy = widgets:Show(ground.Transform, world.Assets:Get(entry.toy), 'Toy')
  toy.KeepsAspect = true
  toy.Rectangle:At(30, -6, 156, 156)
  local name = widgets:PictureLabel(ground.Transform, entry.name, 25)
  name.Wraps, name.LeastSize = false, 17
  name.Rectangle:At(10, 152, width - 20, 40)

  if entry.levels > 1 and entry.won > 0 then
    tag(ground.Transform, toybox.is_done(entry) and 'Done' or 'Lv ' .. toybox.next_level(entry), toybox.is_done(entry) and 'good' or 'dark')
    -- A touch on it offers all levels; it may miss by a little.
    local touch = world:Create('Levels', ground.Transform, Engine.TouchArea, Kit.SlabButton)
    touch.Transform:At(0, 0, 104, 56)
    touch:Get(Kit.SlabButton).Clicked:Add(function()
      world.Sounds:Play 'tap 2'
      open(entry, true)
    end)
  -- On the first day everything is new, so nothing is.
  elseif entry.levels > 1 and world.Device.Preferences:GetInt 'coins' > 0 then
    tag(ground.Transform, 'New', 'enemy', true)
  end
  button.Clicked:Add(function()
    world.Sounds:Play 'tap 2'
    open(entry)
  end)
  tiles[#tiles + 1] = { object = ground.Object, toy = toy.Rectangle }
end

local function fill()
  for _, tile in ipairs(tiles) do tile.object:DestroyNow() end
  tiles = {}
  for _, entry in ipairs(entries) do
    if not kind or entry.kind == kind then add_tile(entry, #tiles + 1) end
  end
  content:Put(0, 0, 720, math.ceil(#tiles / columns) * down + 40)
end

-- Between title and sign, however many there are: the strip can be pulled sideways.
local function build_tabs()
  if tabs then tabs.Object:DestroyNow() end
  tabs = world:Create('Tabs', sheet, Engine.Rectangle, Engine.RectangleMask, Engine.TouchArea, Engine.ScrollView).Transform
  tabs:At(186, 0, 446, head)
  local kinds = kinds_of(entries)
  tabs.Object:SetActive(#kinds > 1)
  local strip = world:Create('Strip', tabs, Engine.Rectangle, Engine.ToggleGroup).Transform
  local group = strip.Object:Get(Engine.ToggleGroup)
  local x = 8
  for _, name in ipairs { 'All ' .. #entries, table.unpack(kinds) } do
    local wanted = x > 8 and name or nil
    local long = 30 + 11 * #name
    local tab = widgets:Tab(strip, name, wanted == kind, group)
    tab.Transform:At(x, 24, long, 44)
    tab.Changed:Add(function(on)
      if not on then return end
      kind = wanted
      fill()
    end)
    x = x + long + 8
  end
  strip:Pin(0, 1):Put(0, 0, x, head)
  local pull = tabs.Object:Get(Engine.ScrollView)
  pull.Content, pull.IsVertical = strip, false
end

local function turn_to(wanted)
  current, kind = wanted, nil
  shelf.refresh()
  view.VerticalPosition = 1
end

function shelf.refresh()
  entries = toybox.list(current.group)
  title.Content = current.title
  signs[1].Object:SetActive(current ~= shelves[2])
  signs[2].Object:SetActive(current == shelves[2] and has_games())
  build_tabs()
  fill()
end

function shelf.build(given_widgets, canvas, top, on_open)
  world, widgets, open = Engine.World.Current, given_widgets, on_open
  tiles, tabs = {}, nil
  current = has_games() and shelves[1] or shelves[2]
  sheet = widgets:Show(canvas, 'panel/sheet', 'Shelf')
  sheet.CatchesPointer = true
  sheet.Rectangle:At(0, top, 720, 720)
  sheet = sheet.Transform
  title = widgets:Label(sheet, '', 34)
  title.Rectangle:At(32, 22, 300, 48)
  for i, icon in ipairs { 'wrench', 'back' } do
    signs[i] = widgets:SignButton(sheet, icon, 56, Kit.Tone.Sand)
    signs[i].Rectangle:At(640, 18, 56, 60)
    signs[i].Clicked:Add(function() turn_to(shelves[3 - i]) end)
  end

  local mask = world:Create('View', sheet, Engine.RectangleMask, Engine.TouchArea, Engine.ScrollView)
  mask.Transform:At(0, head, 720, 1280 - top - head)
  content = world:Create('Tiles', mask.Transform, Engine.Rectangle).Transform
  content:Pin(0.5, 1)
  view = mask:Get(Engine.ScrollView)
  view.Content, view.IsHorizontal = content, false
end

function shelf.back()
  if current ~= shelves[1] and has_games() then turn_to(shelves[1]) end
end

-- Now and then one toy hops, so that the shelf lives and yet is calm.
function shelf.update(delta)
  hop_in = hop_in - delta
  if hop_in > 0 or #tiles == 0 then return end
  hop_in = 2.5
  local toy = tiles[math.random(math.min(#tiles, 6))].toy
  Engine.TransformTweens.PunchScale(toy, Vector3(-0.08, 0.12, 0), 0.5, 2)
end

return shelf
