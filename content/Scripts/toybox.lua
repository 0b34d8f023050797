-- How everything that can be opened looks on the home screen. A page without a tile of its own still gets one:
-- its name is made readable, and its toy and colour are dealt out.

local colors = { 'orange', 'blue', 'green', 'red', 'yellow', 'teal', 'violet', 'rose', 'ice' }
local toys = { 'car', 'frog', 'bell', 'duck', 'crown', 'cactus', 'drum', 'whale', 'penguin', 'cake', 'kite', 'fox' }

local toybox = {}

local function readable(name)
  return (name:gsub('[-_]', ' '):gsub('(%a)(%w*)', function(first, rest) return first:upper() .. rest end))
end

-- The portrait of the wanted toy, or of one that is surely there.
local function portrait(assets, wanted, number)
  for _, toy in ipairs { wanted, toys[(number - 1) % #toys + 1] } do
    if toy and assets:Has('portraits/' .. toy) then return 'portraits/' .. toy end
  end
  return 'portraits/captain'
end

-- All pages of a group, in the order of the program.
function toybox.list(group)
  local assets = Engine.World.Current.Assets
  local list = {}
  for _, page in pairs(Client.PageOpener.All) do
    if page.Group == group then
      local tile = page.Tile or {}
      list[#list + 1] = {
        page = page.Name,
        name = tile.Name or readable(page.Name),
        toy = portrait(assets, tile.Toy or page.Name:gsub('-', ' '), #list + 1),
        color = tile.Color and assets:Has('skin/tile/' .. tile.Color) and tile.Color or colors[#list % #colors + 1],
        kind = tile.Kind,
        levels = Client.PageOpener.CountLevels(page),
        won = Engine.World.Current.Device.Preferences:GetInt('games/' .. page.Name .. '/won'),
      }
    end
  end
  return list
end

-- The first level that was not won yet; after the last one that one again.
function toybox.next_level(entry) return math.min(entry.won + 1, entry.levels) end

function toybox.is_done(entry) return entry.levels > 1 and entry.won >= entry.levels end

return toybox
