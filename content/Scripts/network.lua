-- The connection to the game server as two friends see it: a string between two tin cans. What is sent travels along it as a toy,
-- and the toy that comes back is made from what the server has sent.

local things = { 'duck', 'star', 'strawberry', 'crown', 'cupcake', 'gift', 'banana', 'drum', 'frog' }
local hang_up = 1000                       -- the server ends the connection when it gets this action
local here, there = Vector3(-1.22, 1.2, -0.45), Vector3(1.22, 1.2, -0.45)
local knots = 28
local sag, travel_time, call_time = 0.34, 0.9, 0.7
local lines_kept = 4

local scenery = {
  { 'tent', -3.3, 3.6, 150, 1.1 }, { 'windmill', 3.1, 5.6, 205, 1.1 }, { 'crate', -3.05, 0.9, 25, 0.8 }, { 'barrel', 3.2, 0.8, 0, 0.9 },
  { 'bush', -1.1, 5.2, 0, 0.9 }, { 'bush', 1, 6.2, 40, 1 }, { 'daisy', -2.5, -1.9, 0, 0.8 }, { 'tulip', 2.4, -1.7, 0, 0.8 }, { 'rock', 0.5, 2.6, 0, 0.6 },
  { 'pine', -5.2, 8, 0, 1.3 }, { 'pine', -3, 10.5, 30, 1.4 }, { 'pine', 0, 12, 60, 1.3 }, { 'pine', 5.6, 10, 0, 1.4 }, { 'oak', -8, 15, 0, 1.5 }, { 'oak', 6, 17, 0, 1.6 },
}

local game = {}

local function sound(name) game.world.Sounds:Play(name, 0.8) end

local function put(name, x, y, z, turned, size)
  local toy = game.world:Instantiate(game.world.Assets:Get(name), Vector3(x, y, z), Engine.Rotation.FromEuler(0, turned, 0), game.root.Transform)
  toy.Transform.LocalScale = Vector3(size, size, size)
  return toy
end

-- What has happened, in plain words, the newest last.
local function say(text)
  table.insert(game.said, text)
  if #game.said > lines_kept then table.remove(game.said, 1) end
  for i, label in ipairs(game.lines) do
    label.Content = game.said[i] or ''
    label.Opacity = i == #game.said and 1 or 0.55
  end
end

local function mood(face, motion)
  for _, friend in ipairs(game.friends) do
    friend.toy:Feel(Engine.Mood[face])
    friend.player:Continue(game.world.Assets:Get('motions/' .. motion), 0.2)
  end
end

-- The one thing to press next, and what the lamp says.
local function show(state, button, icon, words, color)
  game.state, game.since = state, 0
  game.main.Label.Content = button
  game.sign_edge.Sprite, game.sign.Sprite = game.widgets:Picture('icon-outline/' .. icon), game.widgets:Picture('icon/' .. icon)
  game.main.IsInteractive = state ~= 'calling'
  game.scissors.IsInteractive = state == 'tight'
  game.lamp.Color, game.status.Content = color, words
end

local function drop(parcel)
  parcel.falling = true
  local toy = parcel.toy.Transform
  Engine.TransformTweens.JumpTo(toy, Vector3(toy.Position.X, 0, toy.Position.Z - 0.4), 0.5, 0.6):OnDone(function()
    sound 'pop 2'
    game.world.Effects:Play('dust', toy.Position)
    parcel.toy:Destroy(1.2)
  end)
end

-- Hears what becomes of the connection.
local function connected(code, reason)
  if code == 0 then
    show('tight', 'Send a toy', 'gift', 'The string is tight', Engine.Color.Rgb(0x2CC295))
    say(game.server.servername .. ' has answered.')
    mood('Grin', 'wave')
    sound 'rope stretch'
    game.world.Effects:Play('hearts', there + Vector3(0.6, 1.2, 0))
    return
  end
  local was_tight = game.state == 'tight'
  show('torn', was_tight and 'Tie it again' or 'Call again', 'retry', was_tight and 'The string is cut' or 'Nobody answers', Engine.Color.Rgb(0xE8473F))
  say(was_tight and 'Snip! The server has gone.' or 'No server there. Try again.')
  mood('Sad', 'idle')
  for _, parcel in ipairs(game.parcels) do
    if not parcel.falling then drop(parcel) end
  end
  if #game.parcels > 0 then say('The ' .. game.parcels[#game.parcels].name .. ' fell off the string.') end
  game.parcels = {}
  sound 'rope snap'
end

-- Hears every message of the server: here, what we have sent.
local function message(from, to, module, action, session, body)
  for _, parcel in ipairs(game.parcels) do
    if parcel.number == action and not parcel.answer then
      parcel.answer, parcel.took = body, game.world.Clock.RealTime - parcel.sent
      return
    end
  end
end

local function call()
  -- Servers tell two ways; over TCP the real one counts.
  local hosts, ports = game.server.realIpList, game.server.realPortList
  if not hosts or #hosts == 0 then return say(game.server.servername .. ' tells nobody where it is.') end
  game.host, game.port = hosts[0], ports[0]
  show('calling', 'Calling ...', 'phone', 'The string flies over', Engine.Color.Rgb(0xFFB01F))
  say('Calling ' .. game.server.servername .. ' ...')
  mood('Usual', 'idle')
  sound 'throw'
  game.calls_at = game.world.Clock.Time + call_time
end

local function send()
  game.count = game.count + 1
  local name = things[(game.count - 1) % #things + 1]
  game.parcels[#game.parcels + 1] = {
    name = name, number = 2000 + game.count, sent = game.world.Clock.RealTime, way = 0, toy = put('toys/' .. name, here.X, here.Y, here.Z, 200, 0.01),
  }
  game.net:SendMessage(1, 2, 1, 2000 + game.count, name)
  sound 'message'
end

local function cut()
  sound 'scissors'
  game.net:SendMessage(1, 2, 1, hang_up, '')
end

-- Another server: the old line is given up without a word.
local function choose(server)
  if game.server == server then return end
  game.server = server
  if game.state == 'loose' then return end
  game.net:Disconnect()
  game.calls_at = nil
  for _, parcel in ipairs(game.parcels) do
    if not parcel.falling then drop(parcel) end
  end
  game.parcels = {}
  show('loose', 'Call', 'phone', 'Nobody is on the line', Engine.Color.Rgb(0xA9A9E4))
  mood('Usual', 'idle')
end

-- All servers that the client was told of at its start, each with the time that its machine takes to answer.
local function build_servers(sheet)
  local list = Zuz.Script.ServerInfo.Instance:GetTcpServerInfo()
  local widgets, group = game.widgets, game.world:Create('Servers', sheet, Engine.Rectangle, Engine.ToggleGroup)
  group.Transform:At(40, 24, 640, 72)
  local width = (640 - 12 * (#list - 1)) / math.max(1, #list)
  for i, server in pairs(list) do
    game.server = game.server or server
    local tab = widgets:Tab(group.Transform, server.servername, i == 0, group:Get(Engine.ToggleGroup))
    tab.Transform:At(i * (width + 12), 0, width, 72)
    tab.Label.Rectangle:Fill(8, 26, 8, 4)
    tab.Label.Size = 24
    tab.IsInteractive = not server.isrepaired
    tab.Changed:Add(function(on)
      if on then choose(server) end
    end)
    if server.isnew then
      local new = widgets:Show(tab.Transform, 'tag/enemy', 'New')
      new.Rectangle:At(width - 62, -18, 58, 28)
      widgets:Label(new.Transform, 'New', 17, Engine.Color.White, Engine.TextAlignment.MiddleCenter).Rectangle:Fill()
    end
    local distance = widgets:Label(tab.Transform, server.isrepaired and 'being repaired' or '', 17, Kit.Look.InkSoft, Engine.TextAlignment.MiddleCenter)
    distance.Rectangle:Fill(8, 6, 8, 42)
    if #server.ipList > 0 and not server.isrepaired then
      local check = tab.Object:Add(Zuz.Script.PingCheck)
      check:Active(server.ipList[0])
      game.distances[#game.distances + 1] = { label = distance, check = check, tab = tab }
    end
  end
end

-- The look of a tab says which colour can be read on it.
local function show_distances()
  for _, row in ipairs(game.distances) do
    local time = row.check.delayTime
    row.label.Content = time < 0 and 'no answer yet' or time < 1 and 'less than 1 ms away' or string.format('%.0f ms away', time)
    row.label.Color = row.tab.IsOn and Engine.Color.Rgb(0xCFC2F0) or Kit.Look.InkSoft
  end
end

local function build_scene()
  put('grounds/day', 0, 0, 0, 0, 1)
  Kit.Meadow.MakeYard(game.world, Engine.Color.Rgb(0xF5DE9C), 1.6, Vector3(-2.2, 0, 0.1)).Transform:SetParent(game.root.Transform)
  Kit.Meadow.MakeYard(game.world, Engine.Color.Rgb(0xF5DE9C), 1.6, Vector3(2.2, 0, 0.1)).Transform:SetParent(game.root.Transform)
  for _, row in ipairs { { -4.2, 4.6, 24, 1.1 }, { 3.2, 5.6, 30, 1 }, { -0.4, 3.6, 44, 1 } } do put('crowd/cloud', row[1], row[2], row[3], 0, row[4]) end
  for _, row in ipairs(scenery) do put((row[3] > 7 and 'crowd/' or 'toys/') .. row[1], row[2], 0, row[3], row[4], row[5]) end
  for _, side in ipairs { { 'scout', -1.95, 132 }, { 'sailor', 1.95, 228 } } do
    local toy = put('toys/' .. side[1], side[2], 0, 0, side[3], 1.1)
    toy:Add(Engine.BlobShadow)
    game.friends[#game.friends + 1] = { toy = toy, player = toy:Add(Engine.ClipPlayer) }
  end
  for _, side in ipairs { { here, 90 }, { there, -90 } } do
    local can = put('toys/tin can', side[1].X, side[1].Y, side[1].Z, 0, 0.62)
    can.Transform.Euler = Vector3(0, 0, side[2])
  end
  for _, name in ipairs { 'Left', 'Right' } do
    local line = game.world:Create(name .. ' string', game.root.Transform, Engine.LineRenderer):Get(Engine.LineRenderer)
    line.Look.Width, line.Look.Color = 0.055, Engine.Color.Rgb(0xFFF6E5)
    game.strings[#game.strings + 1] = line
  end

  local camera = game.world:Create('Camera', game.root.Transform, Engine.Camera):Get(Engine.Camera)
  camera.FieldOfView = 34
  camera.Transform:SetPose(Vector3(0, 3.6, -17.2), Engine.Rotation.FromEuler(9.2, 0, 0))
end

local function build_controls()
  local widgets = game.widgets
  local canvas = Kit.Widgets.Canvas(game.world).Transform
  widgets:Cloth(canvas, 'Tin-can phone', 34, Kit.Tone.Plum).Rectangle:At(160, 28, 400, 64)
  local pill = widgets:Show(canvas, 'pill/dark', 'Status')
  pill.Rectangle:At(190, 106, 340, 44)
  game.lamp = widgets:Show(pill.Transform, 'effect/soft-dot', 'Lamp')
  game.lamp.Rectangle:At(14, 6, 32, 32)
  game.status = widgets:Label(pill.Transform, '', 21, Engine.Color.White, Engine.TextAlignment.MiddleCenter)
  game.status.Rectangle:Fill(44, 0, 18, 0)

  local sheet = widgets:Show(canvas, 'panel/sheet', 'Sheet').Transform
  sheet:Pin(0.5, 0):Put(0, 0, 720, 480)
  build_servers(sheet)
  for i = 1, lines_kept do
    game.lines[i] = widgets:Label(sheet, '', 25)
    game.lines[i].Rectangle:At(56, 114 + (i - 1) * 42, 608, 40)
  end
  game.main = widgets:Button(sheet, 'Call', Kit.Tone.Marigold, Vector2(380, 100), 40, 'phone')
  game.main.Rectangle:At(40, 316, 380, 100)
  local sign = game.main.Face.Transform[0]
  game.sign_edge, game.sign = sign.Object:Get(Engine.Image), sign[0].Object:Get(Engine.Image)
  game.main.Clicked:Add(function()
    if game.state == 'tight' then send() else call() end
  end)
  game.scissors = widgets:Button(sheet, 'Cut the string', Kit.Tone.Sand, Vector2(236, 84), 25)
  game.scissors.Rectangle:At(444, 324, 236, 84)
  game.scissors.Clicked:Add(cut)
end

function game:Start(root)
  self.root, self.world = root, Engine.World.Current
  self.widgets = Kit.Widgets(self.world.Assets)
  self.friends, self.strings, self.lines, self.said, self.parcels, self.distances, self.count = {}, {}, {}, {}, {}, {}, 0
  self.server, self.calls_at = nil, nil
  build_scene()
  build_controls()
  self.net = self.world:Create('Net', nil, Zuz.Script.Net):Get(Zuz.Script.Net)
  self.net:RegistMessageFunction(message)
  show('loose', 'Call', 'phone', 'Nobody is on the line', Engine.Color.Rgb(0xA9A9E4))
  say 'Choose a server, call it, and send it something.'
  mood('Usual', 'idle')
end

-- A place on the string between the cans, 0 to 1 from the left.
local function on_string(share, swing)
  local y = here.Y - sag * 4 * share * (1 - share) + swing * math.sin(share * math.pi * 3 + game.world.Clock.Time * 22) * math.sin(share * math.pi)
  return Vector3(here.X + (there.X - here.X) * share, y, here.Z)
end

-- Hangs from a can, and swings.
local function hang(points, can, side)
  for i = 0, knots // 2 do
    local share = i / (knots // 2)
    local sway = math.sin(game.world.Clock.Time * 2.6 - share * 1.6) * 0.12 * share
    points:Add(Vector3(can.X + side * 0.22 * math.sin(share * 1.5) + sway, can.Y - share * share * 1.2, can.Z))
  end
end

local function draw_string()
  local left, right = game.strings[1].Points, game.strings[2].Points
  left:Clear()
  right:Clear()
  if game.state == 'tight' then
    local swing = 0.05 * math.max(0, 1 - game.since / 0.8) + (#game.parcels > 0 and 0.012 or 0)
    for i = 0, knots do left:Add(on_string(i / knots, swing)) end
  elseif game.state == 'calling' then
    -- It flies over in an arc.
    local reach = math.min(1, game.since / call_time)
    for i = 0, knots do
      local share = i / knots * reach
      left:Add(on_string(share, 0) + Vector3(0, math.sin(share * math.pi) * 1.5 * (1 - reach * 0.6), 0))
    end
  else
    hang(left, here, 1)
    if game.state == 'torn' then hang(right, there, -1) end
  end
end

-- Over, a moment there, and back with what the server has sent.
local function move(parcel, delta)
  parcel.way = parcel.way + delta / travel_time
  local share = parcel.way
  if share > 1 and not parcel.answer then parcel.way, share = 1, 1 end
  if share > 1 and not parcel.is_back then
    parcel.is_back = true
    parcel.toy:DestroyNow()
    parcel.toy = put('toys/' .. parcel.answer, there.X, there.Y, there.Z, 160, 0.4)
    game.friends[2].toy:Feel(Engine.Mood.Surprised)
    game.world.Effects:Play('stars', there + Vector3(0, 0.4, 0))
    sound 'pop 1'
  end
  local place = on_string(share <= 1 and share or math.max(0, 2 - share), 0.012)
  local size = 0.4 * math.min(1, share * 6)
  parcel.toy.Transform.LocalScale = Vector3(size, size, size)
  parcel.toy.Transform.Position = place + Vector3(0, 0.02 + math.abs(math.sin(share * 12)) * 0.05, -0.05)
  if share < 2 then return false end
  parcel.toy:Destroy()
  say(string.format('The %s came back after %.0f ms.', parcel.answer, parcel.took * 1000))
  game.friends[1].player:Play(game.world.Assets:Get 'motions/cheer', 0.1)
  game.world.Effects:Play('hearts', here + Vector3(-0.6, 1.2, 0))
  sound 'catch'
  return true
end

function game:Update()
  local delta = self.world.Clock.Delta
  self.since = self.since + delta
  if self.calls_at and self.world.Clock.Time >= self.calls_at then
    self.calls_at = nil
    self.net:Connect(self.host, self.port, 1, connected)
  end
  draw_string()
  show_distances()
  for i = #self.parcels, 1, -1 do
    if move(self.parcels[i], delta) then table.remove(self.parcels, i) end
  end
end

return game
