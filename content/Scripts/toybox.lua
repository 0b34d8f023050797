-- How everything that can be opened looks on the home screen. A page without a row here still gets a tile:
-- its name is made readable, and its toy and colour are dealt out.
--
--   toy     a path below portraits/
--   color   a picture below skin/tile/
--   kind    the tab that it stands under

local rows = {
  -- games
  carpark             = { name = 'Car Park', toy = 'car', color = 'orange', kind = 'Puzzle' },
  chase               = { name = 'Car Chase', toy = 'police car', color = 'blue', kind = 'Run' },
  crusher             = { name = 'Arm Crusher', toy = 'excavator', color = 'violet', kind = 'Puzzle' },
  jelly               = { name = 'Jelly Drop', toy = 'jelly cube', color = 'rose', kind = 'Puzzle' },
  police              = { name = 'Police Trap', toy = 'police officer', color = 'teal', kind = 'Puzzle' },
  shieldline          = { name = 'Shield Line', toy = 'pencil', color = 'yellow', kind = 'Draw' },

  -- galleries
  bundles             = { name = 'News Board', toy = 'megaphone', color = 'teal' },
  drawing             = { name = 'Light Table', toy = 'lantern', color = 'yellow' },
  effects             = { name = 'Fireworks', toy = 'party balloon', color = 'violet' },
  first               = { name = 'First Camp', toy = 'tent', color = 'green' },
  fountain            = { name = 'Fountain', toy = 'fountain', color = 'blue' },
  interface           = { name = 'Buttons', toy = 'puzzle piece', color = 'orange' },
  ['interface-3d']    = { name = 'Signposts', toy = 'mailbox', color = 'teal' },
  motion              = { name = 'Dance Class', toy = 'spinning top', color = 'rose' },
  music               = { name = 'Music Hall', toy = 'guitar', color = 'ice' },
  physics             = { name = 'Tumble Yard', toy = 'wrecking ball', color = 'red' },
  scenes              = { name = 'Dioramas', toy = 'windmill', color = 'green' },
  script              = { name = 'Puppet Play', toy = 'stretchy', color = 'violet' },
  toys                = { name = 'All Toys', toy = 'gift', color = 'yellow' },
}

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
      local row = rows[page.Name] or {}
      list[#list + 1] = {
        page = page.Name,
        name = row.name or readable(page.Name),
        toy = portrait(assets, row.toy or page.Name:gsub('-', ' '), #list + 1),
        color = row.color or colors[#list % #colors + 1],
        kind = row.kind,
        levels = Client.PageOpener.CountLevels(page),
      }
    end
  end
  return list
end

-- The first level that was not won yet; after the last one it begins again.
function toybox.next_level(entry)
  return Engine.World.Current.Device.Preferences:GetInt('games/' .. entry.page .. '/won') % entry.levels + 1
end

return toybox
