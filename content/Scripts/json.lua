-- Reads JSON: objects become tables, lists count from 1, null is left out.

local json = {}

local escapes = { b = '\b', f = '\f', n = '\n', r = '\r', t = '\t' }
local words = { ['true'] = true, ['false'] = false }

local function fail(text, at) error('no JSON at letter ' .. at .. ': ' .. text:sub(at, at + 20), 0) end

local function skip(text, at) return text:find('%S', at) or #text + 1 end

local function read_text(text, at)
  local parts, from = {}, at + 1
  while true do
    local stop = text:find('["\\]', from) or fail(text, at)
    parts[#parts + 1] = text:sub(from, stop - 1)
    if text:sub(stop, stop) == '"' then return table.concat(parts), stop + 1 end
    local letter = text:sub(stop + 1, stop + 1)
    from = stop + 2
    if letter == 'u' then
      local code = tonumber(text:sub(from, from + 3), 16) or fail(text, stop)
      from = from + 4
      -- The two halves of a rare letter.
      local low = code >= 0xD800 and code < 0xDC00 and tonumber(text:match('^\\u(%x%x%x%x)', from) or '', 16)
      if low then code, from = 0x10000 + (code - 0xD800) * 0x400 + (low - 0xDC00), from + 6 end
      parts[#parts + 1] = utf8.char(code)
    else
      parts[#parts + 1] = escapes[letter] or letter
    end
  end
end

local read

local function read_items(text, at, close, read_item)
  at = skip(text, at + 1)
  if text:sub(at, at) == close then return at + 1 end
  while true do
    at = skip(text, read_item(at))
    local letter = text:sub(at, at)
    if letter == close then return at + 1 end
    if letter ~= ',' then fail(text, at) end
    at = skip(text, at + 1)
  end
end

function read(text, at)
  at = skip(text, at)
  local letter, made = text:sub(at, at), {}
  if letter == '"' then return read_text(text, at) end
  if letter == '[' then
    local count = 0
    return made, read_items(text, at, ']', function(from)
      count = count + 1
      made[count], from = read(text, from)
      return from
    end)
  elseif letter == '{' then
    return made, read_items(text, at, '}', function(from)
      local key
      key, from = read_text(text, from)
      from = skip(text, from)
      if text:sub(from, from) ~= ':' then fail(text, from) end
      made[key], from = read(text, from + 1)
      return from
    end)
  end
  local word = text:match('^[%w.+-]+', at) or fail(text, at)
  local value = words[word]
  if value == nil and word ~= 'null' then value = tonumber(word) or fail(text, at) end
  return value, at + #word
end

-- The value, or nothing and what is wrong.
function json.read(text)
  -- Some editors begin every text with a mark.
  local ok, value = pcall(read, text, text:find '^\xEF\xBB\xBF' and 4 or 1)
  if ok then return value end
  return nil, value
end

return json
