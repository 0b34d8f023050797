-- Two hundred rows with as many tiles as can be seen. Rows can be added and taken out.

local family = { title = 'Long list', icon = 'list' }

local faces = { 'captain', 'pilot', 'knight', 'archer', 'medic', 'bomber', 'king', 'general' }
local first = { 'Ada', 'Bo', 'Cleo', 'Dov', 'Emil', 'Fay', 'Gus', 'Hana', 'Ivo', 'Jun' }
local last = { 'Acorn', 'Birch', 'Cloud', 'Drum', 'Ember', 'Fern', 'Gull', 'Hazel', 'Inlet', 'Juniper', 'Kite' }
local row_height = 92

local function record(i)
  return { name = first[i % #first + 1] .. ' ' .. last[i % #last + 1], face = faces[i * 5 % #faces + 1], score = 98000 - i * 431 }
end

-- What each row looks like; its parts have names for the script that fills it.
local function make_tile(room, parent)
  local widgets = room.widgets
  local row = widgets:Show(parent, 'menu/row', 'Row')
  row.Rectangle:Pin(0, 1):Put(0, 0, 588, row_height - 8)
  row.Rectangle.Pivot = Vector2(0.5, 0.5)
  local place = widgets:Label(row.Transform, '', 26, Kit.Look.InkSoft, Engine.TextAlignment.MiddleCenter)
  place.Rectangle:At(8, 16, 72, 48)
  local face = room.toy(row.Transform, 'captain', 80, 4, 72)
  local name = widgets:Label(row.Transform, '', 25)
  name.Rectangle:At(164, 10, 230, 36)
  local score = widgets:Label(row.Transform, '', 19, Kit.Look.InkSoft)
  score.Rectangle:At(164, 42, 230, 28)
  local wave = widgets:Button(row.Transform, 'Wave', Kit.Tone.Player, Vector2(140, 60), 23)
  wave.Rectangle:At(432, 10, 140, 60)
  local item = row.Object:Add(UI.UiExtend.ScrollRectItem)
  item.names = { 'place', 'face', 'name', 'score', 'wave' }
  item.monos = { place, face, name, score, wave }
  wave.Clicked.Bound:Add(item, 'Deliver', 'wave')
  return item
end

function family.build(room)
  local world, widgets = room.world, room.widgets
  local panel = room.panel('Best players', 26, 1010)
  local view = room.make('View', panel, Engine.ScrollView, Engine.TouchArea, Engine.RectangleMask)
  view.Rectangle:At(30, 44, 612, 850)
  view.IsHorizontal = false
  local content = room.make('Rows', view.Transform, UI.UiExtend.ScrollRectTable)
  view.Content = content.Transform
  content.Transform:Pin(0, 1):Put(0, 0, 612, 850)
  content.tileItem = make_tile(room, content.Transform)
  content.columns, content.padding = 1, Vector2(8, 8)
  content.pageSize, content.renderPerFrames = 11, 3

  local pictures = {}
  for _, face in ipairs(faces) do pictures[face] = world.Assets:Get('portraits/' .. face) end
  local waved = {}
  local function hear(event, item)
    waved[content.data[content:GetIndex(item) + 1]] = true
    item:Get('wave').IsInteractive = false
    world.Sounds:Play 'hello'
    room.cheer(item:Get('face').Transform)
  end
  content.onItemRender = function(item, index, data)
    item:Get('place').Content = tostring(index)
    item:Get('face').Sprite = pictures[data.face]
    item:Get('name').Content = data.name
    item:Get('score').Content = data.score .. ' points'
    item:Get('wave').IsInteractive = not waved[data]
    item.InvokeFunc = hear
  end

  local records = {}
  for i = 1, 200 do records[i] = record(i) end
  content.data = records

  local total = widgets:Label(panel, '200 players', 24, Kit.Look.InkSoft, Engine.TextAlignment.MiddleRight)
  total.Rectangle:At(440, 4, 200, 36)
  local guests = 0
  local function refresh()
    total.Content = content.recordCount .. ' players'
    content:Refresh(0, -1)
  end
  local function act(text, x, width, tone, done)
    local button = widgets:Button(panel, text, tone, Vector2(width, 72), 25)
    button.Rectangle:At(x, 910, width, 72)
    button.Clicked:Add(done)
  end
  act('Top', 30, 120, Kit.Tone.Sand, function() content:Refresh(-1, -1) end)
  act('Player 100', 164, 190, Kit.Tone.Sand, function()
    view:Stop()
    content:ScrollTo(99)
  end)
  act('Join', 368, 124, Kit.Tone.Good, function()
    guests = guests + 1
    content:InsertData({ name = 'Guest ' .. guests, face = 'king', score = 99999 }, content.currFirstIndex + 1)
    refresh()
  end)
  act('Leave', 506, 136, Kit.Tone.Enemy, function()
    content:RemoveDataAt(content.currFirstIndex + 1)
    refresh()
  end)
end

return family
