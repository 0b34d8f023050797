-- The sheet with tiles on the lower half of the home screen: the games, sorted by what one does in them, and from the settings the workshop.

local toybox = require 'toybox'

local head, edge, gap = 84, 24, 12
local large = { columns = 3, width = 216, height = 208, toy = 156, letters = 25 }
local small = { columns = 4, width = 159, height = 166, toy = 124, letters = 20 }

local shelf = {}
local world, widgets, sheet, title, tabs, view, content, back, open
local group, kind = 'games', nil
local entries, tiles = {}, {}
local bottom = 0
local hop_in = 3

local function has_games() return #toybox.list 'games' > 0 end

local function tag(tile, text, tone, x)
  local made = widgets:Show(tile, 'tag/' .. tone, 'Tag')
  widgets:Label(made.Transform, text, 18, Engine.Color.White, Engine.TextAlignment.MiddleCenter).Rectangle:Fill()
  made.Rectangle:At(x, -8, 24 + 10 * #text, 28)
end

-- Its own colour, or another one where a tile beside or above it has that already.
local function color_of(entry, beside, above)
  if entry.color ~= beside and entry.color ~= above then return entry.color end
  for i = 1, #toybox.colors do
    local color = toybox.colors[(i + #entry.name) % #toybox.colors + 1]
    if color ~= beside and color ~= above then return color end
  end
end

-- A wide one shows its toy larger, and the name beside it.
local function add_tile(entry, color, x, y, size, is_wide, is_new)
  local width, toy = is_wide and 2 * size.width + gap or size.width, is_wide and 1.3 * size.toy or size.toy
  local ground = widgets:Show(content, 'tile/' .. color, entry.name)
  ground.Rectangle:At(x, y, width, size.height)
  ground.CatchesPointer = true
  local button = ground.Object:Add(Kit.SlabButton)
  button.Transition = Engine.Transition.None

  local middle, glow = is_wide and 0.56 * toy or width / 2, 0.94 * size.height
  widgets:Show(ground.Transform, 'effect/glow', 'Glow').Rectangle:At(middle - glow / 2, -0.06 * glow, glow, glow)
  widgets:Show(ground.Transform, 'effect/shadow', 'Shadow').Rectangle:At(middle - 0.42 * toy, 0.78 * toy, 0.84 * toy, 0.18 * toy)
  local picture = widgets:Show(ground.Transform, world.Assets:Get(entry.toy), 'Toy')
  picture.KeepsAspect = true
  picture.Rectangle:At(middle - toy / 2, -0.04 * toy, toy, toy)
  local name = widgets:PictureLabel(ground.Transform, entry.name, size.letters)
  name.Wraps, name.LeastSize = false, 16
  name.Rectangle:At(8, size.height - 2.24 * size.letters, width - 16, 1.6 * size.letters)
  if is_wide then
    name.Content, name.Size = entry.name:gsub(' (%S+)$', '\n%1'), 1.4 * size.letters
    name.Rectangle:At(toy, 10, width - toy - 12, size.height - 28)
  end

  if entry.levels > 1 and entry.won > 0 then
    tag(ground.Transform, toybox.is_done(entry) and 'Done' or 'Lv ' .. toybox.next_level(entry), toybox.is_done(entry) and 'good' or 'dark', -4)
    -- A touch on it offers all levels; it may miss by a little.
    local touch = world:Create('Levels', ground.Transform, Engine.TouchArea, Kit.SlabButton)
    touch.Transform:At(0, 0, 0.48 * size.width, 56)
    touch:Get(Kit.SlabButton).Clicked:Add(function()
      world.Sounds:Play 'tap 2'
      open(entry, true)
    end)
  elseif is_new then
    tag(ground.Transform, 'New', 'enemy', width - 50)
  end
  button.Clicked:Add(function()
    world.Sounds:Play 'tap 2'
    open(entry)
  end)
  tiles[#tiles + 1] = { object = ground.Object, toy = picture.Rectangle }
end

-- The first time everything is new, so nothing is; later only the one game that comes next is.
local function find_new(next)
  for _, entry in ipairs(next) do
    if entry.won == 0 and world.Device.Preferences:GetInt 'coins' > 0 then return entry end
  end
end

-- No row has a gap: as many games as are missing in the last one are twice as wide, from the first on.
local function add_shelf(list, size, text, new)
  if #list == 0 then return end
  if text then
    local label = widgets:Label(content, text, 25)
    label.Rectangle:At(edge + 8, bottom, 500, 36)
    tiles[#tiles + 1] = { object = label.Object }
    bottom = bottom + 48
  end
  local column, missing, above, beside = 0, -#list % size.columns, {}, nil
  for _, entry in ipairs(list) do
    if column == size.columns then column, beside, bottom = 0, nil, bottom + size.height + gap + 2 end
    local is_wide = missing > 0 and column + 2 <= size.columns
    beside = color_of(entry, beside, above[column])
    above[column], above[column + (is_wide and 1 or 0)] = beside, beside
    add_tile(entry, beside, edge + column * (size.width + gap), bottom, size, is_wide, entry == new)
    column, missing = column + (is_wide and 2 or 1), missing - (is_wide and 1 or 0)
  end
  bottom = bottom + size.height + 32
end

local function of_kind(wanted, without)
  local found = {}
  for _, entry in ipairs(entries) do
    if entry.kind == wanted and not without[entry] then found[#found + 1] = entry end
  end
  return found
end

-- All games stand on shelves, smaller, below the three that come next; those of one kind have the room for themselves.
local function fill()
  for _, tile in ipairs(tiles) do tile.object:DestroyNow() end
  tiles, bottom = {}, 14
  if group ~= 'games' then
    add_shelf(entries, large)
  elseif kind then
    add_shelf(of_kind(kind, {}), large)
  else
    local next, known = table.move(toybox.next(entries), 2, 4, 1, {}), {}
    for _, entry in ipairs(next) do known[entry] = true end
    bottom = 4
    add_shelf(next, large, 'Next for you', find_new(next))
    for _, row in ipairs(toybox.kinds) do add_shelf(of_kind(row[1], known), small, row[2]) end
    add_shelf(of_kind(nil, known), small, 'And more')
  end
  content.Size = Vector2(720, bottom + 10)
end

-- A strip that can be pulled sideways where it is too long.
local function build_tabs()
  if tabs then tabs.Object:DestroyNow() end
  tabs = world:Create('Tabs', sheet, Engine.Rectangle, Engine.RectangleMask, Engine.TouchArea, Engine.ScrollView).Transform
  tabs:At(0, 0, 720, head)
  tabs.Object:SetActive(group == 'games')
  local strip = world:Create('Strip', tabs, Engine.Rectangle, Engine.ToggleGroup).Transform
  local choice = strip.Object:Get(Engine.ToggleGroup)
  local x = edge
  local function add(name, wanted)
    local long = 36 + 11 * #name
    local tab = widgets:Tab(strip, name, wanted == kind, choice)
    tab.Transform:At(x, 22, long, 48)
    tab.Changed:Add(function(on)
      if not on then return end
      kind = wanted
      fill()
      view.VerticalPosition = 1
    end)
    x = x + long + 8
  end
  add('All ' .. #entries)
  for _, row in ipairs(toybox.kinds) do
    if #of_kind(row[1], {}) > 0 then add(row[1], row[1]) end
  end
  strip:Pin(0, 1):Put(0, 0, x + edge - 8, head)
  local pull = tabs.Object:Get(Engine.ScrollView)
  pull.Content, pull.IsVertical = strip, false
end

local function turn_to(wanted)
  group, kind = wanted, nil
  shelf.refresh()
  view.VerticalPosition = 1
end

function shelf.refresh()
  entries = toybox.list(group)
  title.Object:SetActive(group ~= 'games')
  back.Object:SetActive(group ~= 'games' and has_games())
  build_tabs()
  fill()
end

function shelf.build(given_widgets, canvas, top, on_open)
  world, widgets, open = Engine.World.Current, given_widgets, on_open
  tiles, tabs = {}, nil
  -- A page with scripts of its own has ended these: whoever comes back from it was in the workshop.
  local latest = Client.PageOpener.Latest
  group = has_games() and not (latest and latest.Group == 'gallery') and 'games' or 'gallery'
  sheet = widgets:Show(canvas, 'panel/sheet', 'Shelf')
  sheet.CatchesPointer = true
  sheet.Rectangle:At(0, top, 720, 720)
  sheet = sheet.Transform
  title = widgets:Label(sheet, 'Workshop', 34)
  title.Rectangle:At(32, 22, 300, 48)
  back = widgets:SignButton(sheet, 'back', 56, Kit.Tone.Sand)
  back.Rectangle:At(640, 18, 56, 60)
  back.Clicked:Add(shelf.back)

  local mask = world:Create('View', sheet, Engine.RectangleMask, Engine.TouchArea, Engine.ScrollView)
  mask.Transform:At(0, head, 720, 1280 - top - head)
  content = world:Create('Tiles', mask.Transform, Engine.Rectangle).Transform
  content:Pin(0.5, 1)
  view = mask:Get(Engine.ScrollView)
  view.Content, view.IsHorizontal = content, false
end

function shelf.open_workshop() turn_to 'gallery' end

function shelf.back()
  if group ~= 'games' and has_games() then turn_to 'games' end
end

-- Now and then one toy hops, so that the shelf lives and yet is calm.
function shelf.update(delta)
  hop_in = hop_in - delta
  if hop_in > 0 or #tiles == 0 then return end
  hop_in = 2.5
  local toy = tiles[math.random(math.min(#tiles, 6))].toy
  if toy then Engine.TransformTweens.PunchScale(toy, Vector3(-0.08, 0.12, 0), 0.5, 2) end
end

return shelf
