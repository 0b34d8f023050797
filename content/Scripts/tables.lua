-- The game's data tables by name: each is a list of records, such as game.places[1].toy.

local tables = {}

local function read(export)
  local files, set = {}, {}
  assert(export(-1, files), 'the data tables cannot be read')
  for i, file in ipairs(files[0][2]) do set[file.name] = files[i][2] end
  return set
end

-- There are texts in these two languages.
function tables.language() return Engine.World.Current.Device.Language:find '^Chinese' and 'zh' or 'en' end

-- Hands over the tables of the game and those of the player's language.
function tables.open(done)
  local world = Engine.World.Current
  local manager = world:Create('Data tables', nil, Zuz.Script.GameSchemeMgr):Get(Zuz.Script.GameSchemeMgr)
  manager:Init(function()
    manager:InitLangScheme('lang/' .. tables.language(), 'GameScheme.dsr', function()
      local game, language = read(ExportGameSchemeToLua), read(ExportGameSchemeToLua_Lang)
      manager.Object:Destroy()
      done(game, language)
    end)
  end)
end

local texts = {}

-- Reads the texts that the client's own parts and the games ask for by number. Until they are there nobody has an answer.
function tables.learn()
  tables.open(function(_, language)
    for _, entry in ipairs(language.texts) do texts[entry.id] = entry.text end
  end)
end

function tables.text(id, _, otherwise) return texts[id] or otherwise end

return tables
