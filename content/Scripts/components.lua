-- Gives an object its behaviour: each LuaMono on it names a module, of which the object gets a table of its own. The table has the object
-- and its transform, what the level has written down for it, and hears of its events from then on.

local Parts = DiviveZeri.lib_Ordwin.LuaMonoExt

-- What a module need not write.
local function nothing() end
local usual = { OnEnable = nothing, Start = nothing, OnDisable = nothing, OnDestroy = nothing }

local function make(part)
  local module = require(part.luaName)
  if not getmetatable(module) then setmetatable(module, { __index = usual }) end
  if not part.isStaticType then
    module.__index = module
    return setmetatable({}, module)
  end
  -- One for all: the behaviour finds its functions by the name of the module.
  _G[part.luaName] = module
  part.luaBehaviour.luaTable = _G
  return module
end

return function(object)
  for _, part in pairs(Parts.GetLuaMonos(object)) do
    -- Code adds a part first, then names its module and calls Init; and one that has yet to look for its behaviour asks again by itself.
    local is_ready = part.luaName ~= '' and (part.luaBehaviour or not part.forceValidate)
    if is_ready and not part.luaComp then
      local table = make(part)
      table.object, table.transform, table.mono = object, object.Transform, part
      part.luaComp = table
      if part.referCol then part.referCol:Bind(table) end
      if part.luaData then part.luaData:InitLua(table) end
      if part.hasLuaMonoEvent then
        for _, relay in pairs(Parts.GetLuaMonoEvents(object)) do relay:Bind(part) end
      end
      part.luaBehaviour.isStaticType = part.isStaticType
      part.luaBehaviour.Enabled = true
      if not part.isStaticType then part.luaBehaviour:BindLuaTable(table) end
    end
  end
end
