-- Prepares an environment: what scripts may use of Lua itself, and how the program's objects look to them.
local find, lookup, release, text, equal, enumerate, step, log, loaders, combine, remove = ...

local traceback, info, concat, gmatch, match = debug.traceback, debug.getinfo, table.concat, string.gmatch, string.match
local resume, status = coroutine.resume, coroutine.status
local METHOD, GETTER, UNKNOWN = 1, 2, 3

-- Scripts come as text and touch neither files nor processes. Messages name these functions as they are called here.
local load = load
function _G.load(chunk, name, mode, ...) return load(chunk, name, 't', ...) end
io, dofile, loadfile, string.dump = nil, nil, nil, nil
os = { time = os.time, clock = os.clock, date = os.date, difftime = os.difftime }

-- What hears an event is one function or several: listeners + handler, listeners - handler.
debug.setmetatable(print, { __add = combine, __sub = remove, __metatable = false })

-- Errors of the program are objects, which know their traces. Whoever catches one gets a text, as with Lua's own.
do
  local getmetatable, pcall, xpcall = getmetatable, pcall, xpcall
  local resume, close = coroutine.resume, coroutine.close
  local function plain(problem)
    return type(problem) == 'userdata' and match(getmetatable(problem), 'Exception$') and tostring(problem) or problem
  end
  local function caught(ok, ...)
    if ok then return ok, ... end
    return ok, plain((...))
  end
  function _G.pcall(...) return caught(pcall(...)) end
  function _G.xpcall(run, handle, ...) return xpcall(run, function(problem) return handle(plain(problem)) end, ...) end
  function coroutine.resume(...) return caught(resume(...)) end
  function coroutine.close(...) return caught(close(...)) end
  debug = { traceback = function(thread, problem, level)
    if type(thread) == 'thread' then return traceback(thread, plain(problem), level) end
    return traceback(plain(thread), (problem or 1) + 1)
  end }
end

-- Finalizers would run in the middle of any other call, where nobody can end them.
do
  local setmetatable, rawget = setmetatable, rawget
  function _G.setmetatable(object, meta)
    if meta and rawget(meta, '__gc') ~= nil then error('scripts cannot have finalizers (__gc)', 2) end
    return setmetatable(object, meta)
  end
end

-- Nothing ends what Lua's own functions do between two instructions, so what would take them years does not begin.
do
  -- A list with holes can seem that long.
  local MOST, MANY = 1 << 27, 'too many items'
  local rep, move, insert, remove = string.rep, table.move, table.insert, table.remove
  -- The usual mistake; Lua would name a line of this file.
  local function missing(list, name) error("bad argument #1 to '" .. name .. "' (table expected, got " .. type(list) .. ')', 3) end
  function string.rep(text, count, between)
    return rep(text, text == '' and (between or '') == '' and count and 1 or count, between)
  end
  function table.move(from, first, last, ...)
    if (tonumber(last) or 0) - (tonumber(first) or 0) > MOST then error(MANY, 2) end
    return move(from, first, last, ...)
  end
  function table.insert(list, ...)
    if not list then missing(list, 'insert') end
    if #list > MOST and select('#', ...) > 1 then error(MANY, 2) end
    return insert(list, ...)
  end
  function table.remove(list, place)
    if not list then missing(list, 'remove') end
    if place and #list > MOST then error(MANY, 2) end
    return remove(list, place)
  end
end

package.loadlib, package.searchpath, package.cpath, package.path = nil, nil, '', ''
package.loaded.io, package.loaded.os, package.loaded.debug = nil, os, debug
local begun = {}
package.searchers = {
  package.searchers[1],
  function(name)
    local source, from = loaders(name)
    -- The client gives each script once.
    if not source then return begun[name] and "script '" .. name .. "' is given once: it has failed, needs itself or was unloaded" or "no script '" .. name .. "'" end
    begun[name] = true
    local chunk, problem = load(source, '@' .. from, 't')
    return chunk or error(problem, 0), from
  end,
}

function print(...)
  local parts = { ... }
  for i = 1, select('#', ...) do parts[i] = tostring(parts[i]) end
  log(concat(parts, '\t'))
end

-- Types are found by their full names, namespace by namespace.
local function namespace(path)
  return setmetatable({}, { __index = function(space, name)
    if type(name) ~= 'string' then return nil end
    local value = lookup(path .. name)
    if value == true then value = namespace(path .. name .. '.') end
    rawset(space, name, value)
    return value
  end })
end
setmetatable(_G, { __index = namespace '' })

local operators = {
  __add = 'op_Addition', __sub = 'op_Subtraction', __mul = 'op_Multiply', __div = 'op_Division', __mod = 'op_Modulus',
  __unm = 'op_UnaryNegation', __lt = 'op_LessThan', __le = 'op_LessThanOrEqual',
}

-- The metatable for objects of a class, or for the class itself. Members are looked up when first named.
local function class(number, name, static, isObject)
  local methods, getters, setters = {}, {}, {}
  local item, setItem
  local meta = { __name = name, __metatable = name, __gc = isObject and release or nil, __tostring = text, __eq = equal }

  local function member(key, writing)
    if type(key) == 'string' then return find(number, key, static, writing) end
  end

  local function findItem()
    local _, get = find(number, 'get_Item', static, false)
    local _, try = find(number, 'TryGetValue', static, false)
    if not get then return function() end end
    if not try then return get end
    return function(object, key)
      local found, value = try(object, key)
      if found then return value end
    end
  end

  function meta.__index(object, key)
    local method = methods[key]
    if method then return method end
    local get = getters[key]
    if get then return get(object) end

    local kind, found = member(key, false)
    if kind == METHOD then
      methods[key] = found
      return found
    elseif kind == GETTER then
      getters[key] = found
      return found(object)
    elseif kind == UNKNOWN then
      error(name .. " has nothing named '" .. key .. "'" .. (found or ''), 2)
    end
    item = item or findItem()
    return item(object, key)
  end

  function meta.__newindex(object, key, value)
    local set = setters[key]
    if set then return set(object, value) end
    local kind, found = member(key, true)
    if found and kind ~= UNKNOWN then
      setters[key] = found
      return found(object, value)
    end
    if not setItem then _, setItem = find(number, 'set_Item', static, false) end
    if kind == UNKNOWN or not setItem then error(name .. " has nothing to write named '" .. tostring(key) .. "'" .. (found or ''), 2) end
    setItem(object, key, value)
  end

  function meta.__len(object) return object.Count or object.Length end
  function meta.__pairs(object) return step, enumerate(object), nil end
  function meta.__concat(a, b) return tostring(a) .. tostring(b) end
  if static then
    _, meta.__call = find(number, '.ctor', true, false)
    meta.__call = meta.__call or function() error(name .. ' is not made by a call; components come with object:Add(' .. name .. ')', 2) end
  else
    _, meta.__call = find(number, 'Invoke', false, false)
    for event, operator in pairs(operators) do _, meta[event] = find(number, operator, true, false) end
    if meta.__call then meta.__add, meta.__sub = meta.__add or combine, meta.__sub or remove end
  end
  return meta
end

local function reach(path, from)
  local value = from or _G
  for name in gmatch(path, '[^.]+') do
    local kind = type(value)
    if kind ~= 'table' and kind ~= 'userdata' then return nil end
    value = value[name]
  end
  return value
end

return class,
  -- Turns what was raised into a value with its trace.
  function(problem) return { problem, traceback('', 2) } end,
  -- Raises its content when the function that left it behind has ended.
  { __close = function(raised) error(raised[1], 0) end },
  reach,
  function(path, value)
    local owner, name = path:match '^(.*)%.([^.]+)$'
    local place = owner and reach(owner) or _G
    place[name or path] = value
  end,
  function(table, key) return table[key] end,
  function(table, key, value) table[key] = value end,
  function(table) return #table end,
  function(table, visit) for key, value in pairs(table) do visit(key, value) end end,
  function(table, meta) setmetatable(table, meta) end,
  -- Where a function begins, as Lua puts it before its own messages.
  function(called)
    local origin = info(called, 'S')
    return origin.short_src .. ':' .. origin.linedefined .. ': '
  end,
  function(callback) return function(...) return callback(...) end end,
  function(routine)
    local ok, wait = resume(routine)
    if not ok then error(wait, 0) end
    return status(routine) ~= 'dead', wait
  end,
  function(table, accessor)
    local kind, name = match(accessor, '^([gs]et)_(.+)')
    if kind == 'set' then return function(self, value) self[name] = value end end
    if kind and table[name] ~= nil then return function(self) return self[name] end end
  end
