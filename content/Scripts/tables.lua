-- The game's data tables by name: each is a list of records, such as game.places[1].toy.

local tables = {}

local function read(export)
  local files, set = {}, {}
  assert(export(-1, files), 'the data tables cannot be read')
  for i, file in ipairs(files[0][2]) do set[file.name] = files[i][2] end
  return set
end

-- Hands over the tables of the game and those of the player's language.
function tables.open(done)
  local world = Engine.World.Current
  local manager = world:Create('Data tables', nil, Zuz.Script.GameSchemeMgr):Get(Zuz.Script.GameSchemeMgr)
  local language = world.Device.Language:find '^Chinese' and 'zh' or 'en'
  manager:Init(function()
    manager:InitLangScheme('lang/' .. language, 'GameScheme.dsr', function()
      done(read(ExportGameSchemeToLua), read(ExportGameSchemeToLua_Lang))
    end)
  end)
end

return tables
