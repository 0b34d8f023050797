-- How everything that can be opened looks on the home screen. A page without a tile of its own still gets one:
-- its name is made readable, and its toy and colour are dealt out.

local colors = { 'orange', 'blue', 'green', 'red', 'yellow', 'teal', 'violet', 'rose', 'ice', 'mint', 'candy', 'plum' }
local toys = { 'car', 'frog', 'bell', 'duck', 'crown', 'cactus', 'drum', 'whale', 'penguin', 'cake', 'kite', 'fox' }

-- Whoever comes for the first time begins with these, in this order; they also stand first on their shelves.
local favourites = {
  'crusher', 'archers', 'duel', 'worm', 'buggy', 'jellyarena', 'carpark', 'rescue', 'snowball', 'bow', 'rig', 'evolve', 'bridge', 'targets', 'catch', 'hoops',
  'untangle', 'matchstick', 'bigfish', 'jelly', 'squad', 'guard', 'teaser', 'giant', 'ropefish', 'climber', 'pins', 'tower', 'chase', 'bubbles', 'slide', 'pipe',
}

local toybox = {
  colors = colors,
  -- What one does in a game: the shelves of the toy box in their order, and the words over each.
  kinds = {
    { 'Run', 'Run and race' }, { 'Think', 'Find the trick' }, { 'Aim', 'Aim and shoot' }, { 'Draw', 'Draw a line' },
    { 'Grow', 'Eat and grow' }, { 'Tumble', 'Let it tumble' },
  },
}

local shelves = {}
for _, kind in ipairs(toybox.kinds) do shelves[kind[1]] = kind[1] end

local ranks = {}
for i, page in ipairs(favourites) do ranks[page] = i end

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

-- All pages of a group: first the favourites, then the others by their names.
function toybox.list(group)
  local assets = Engine.World.Current.Assets
  local list = {}
  for _, page in pairs(Client.PageOpener.All) do
    if page.Group == group then
      local tile = page.Tile or {}
      list[#list + 1] = {
        page = page.Name,
        group = group,
        name = tile.Name or readable(page.Name),
        toy = portrait(assets, tile.Toy or page.Name:gsub('-', ' '), #list + 1),
        color = tile.Color and assets:Has('skin/tile/' .. tile.Color) and tile.Color or colors[#list % #colors + 1],
        -- Nothing is lost because there is no shelf for it.
        kind = shelves[tile.Kind or ''] or 'Think',
        levels = Client.PageOpener.CountLevels(page),
        won = Engine.World.Current.Device.Preferences:GetInt('games/' .. page.Name .. '/won'),
        rank = ranks[page.Name] or #favourites + 1,
      }
    end
  end
  table.sort(list, function(one, other)
    if one.rank ~= other.rank then return one.rank < other.rank end
    return one.page < other.page
  end)
  return list
end

-- What to play next: the game that was played last, up to two others that were begun, and then those that are new.
-- Whoever has won everything stays with the one that was played last.
function toybox.next(list)
  local last = Engine.World.Current.Device.Preferences:GetText 'home/last'
  local next, new, finished = {}, {}, nil
  for _, entry in ipairs(list) do
    if toybox.is_done(entry) then finished = entry.page == last and entry or finished
    elseif entry.page == last then table.insert(next, 1, entry)
    elseif entry.won == 0 then new[#new + 1] = entry
    elseif #next < 3 then next[#next + 1] = entry end
  end
  if #next + #new == 0 then return { finished } end
  return table.move(new, 1, #new, math.min(#next, 3) + 1, next)
end

-- The first level that was not won yet; after the last one that one again.
function toybox.next_level(entry) return math.min(entry.won + 1, entry.levels) end

function toybox.is_done(entry) return entry.levels > 1 and entry.won >= entry.levels end

return toybox
