-- An island to walk on. Where things stand and what is said comes from the data tables.

local tables = require 'tables'

local map = {}
local half = 3.5                  -- from the middle of the island to that of its outer cells
local pace, turning = 3.1, 720
local water, beach = -0.62, -0.34
local lean = 24                   -- towards the player, who looks from above
local towards_player = Vector3(0, 0, -1)
local dot = Engine.Color.White:Fade(0.85)
local shaded = Engine.Color(0.92, 0.96, 0.9, 1)
local pond = Engine.Color.Rgb(0x63CDEB)
local none = Engine.Color.White:Fade(0)

-- toy, x, z, turned, size
local around = {
  { 'sailing ship', -3.6, 8.4, 120, 0.8 }, { 'whale', 3.7, 8.5, 215, 0.66 }, { 'buoy', 0.4, 7.6, 0, 0.4 }, { 'duck', 3.9, -7.1, 205, 0.55 },
  { 'palm', -4.6, 4.5, 30, 0.62 }, { 'palm', 4.6, 3.4, 200, 0.55 }, { 'starfish', 1.6, -4.6, 20, 0.4 }, { 'scallop', -2.7, -4.5, 160, 0.35 },
  { 'beach ball', 3.2, -4.6, 0, 0.4 }, { 'surfboard', -0.6, -4.7, 80, 0.4 },
}

local world, widgets, manager, player, camera, hero
local texts, places = {}, {}
local cells = {}                  -- what stands on each, by name
local at = { x = 0, y = 0 }
local way, step, wanted = {}, 0, nil
local found, all = 0, 0
local speech, counter, bubble

local function put(toy, x, y, z, turned, size, shelf)
  local made = world:Instantiate(world.Assets:Get((shelf or 'toys/') .. toy), Vector3(x, y, z), Engine.Rotation.FromEuler(0, turned, 0))
  made.Transform.LocalScale = Vector3(size, size, size)
  return made
end

local function name(x, y) return math.floor(x) .. '_' .. math.floor(y) end

local function say(id)
  speech.Content = texts[id]
  Engine.TransformTweens.PunchScale(bubble, Vector3(0.02, 0.05, 0), 0.3, 1)
end

local function count(more)
  found = found + more
  counter.Content = found .. ' ' .. texts[21] .. ' ' .. all
end

local function play(clip) hero.player:Continue(world.Assets:Get('motions/' .. clip), 0.15) end

local function build_cell(x, y, place)
  local is_pond = place and place.mark == 'w'
  local tile = put(is_pond and 'bare tile' or 'grass slab', x - half, is_pond and -0.14 or -0.5, y - half, 0, 1, 'crowd/')
  local look = tile:Get(Engine.MeshRenderer)
  look.CastsShadow = false
  if is_pond or (x + y) % 2 == 1 then look.Values:Set('_Color', is_pond and pond or shaded) end

  local cell = world:Create(name(x, y), nil, Engine.SpriteRenderer, Zuz.Game.MapGrid)
  cell.Transform:SetPose(Vector3(x - half, 0.02, y - half), Engine.Rotation.FromEuler(90, 0, 0))
  cell.Transform.LocalScale = Vector3(0.3, 0.3, 0.3)
  local picture = cell:Get(Engine.SpriteRenderer)
  picture.Sprite, picture.Color = world.Assets:Get 'skin/effect/soft-dot', none
  manager:SetReachable(x, y, place and place.closed or 0)
  if not place then return end

  local grid = cell:Get(Zuz.Game.MapGrid)
  grid.ESid, grid.AutoSid = place.event, { place.automatic }
  if place.event > 0 then all = all + 1 end
  local toy = put(place.toy, x - half, is_pond and -0.14 or 0, y - half, place.turn, place.size)
  cells[name(x, y)] = { toy = toy, grid = grid, x = x, y = y, automatic = place.automatic, is_ready = true }
end

local function build_island(rows)
  manager = world:Create('Map', nil, Zuz.Game.GameManager):Get(Zuz.Game.GameManager)
  manager.gridWidth, manager.gridHeight = #rows[1].row, #rows
  manager:InitMazeArray()
  for line, entry in ipairs(rows) do
    for x = 0, #entry.row - 1 do
      local y, mark = #rows - line, entry.row:sub(x + 1, x + 1)
      if mark == '@' then at = { x = x, y = y } end
      build_cell(x, y, places[mark])
    end
  end

  -- A beach round it, and the water.
  for i = -1, 8 do
    for _, place in ipairs { { i, -1 }, { i, 8 }, { -1, i }, { 8, i } } do
      put('sand slab', place[1] - half, -0.86, place[2] - half, 0, 1.04, 'crowd/')
    end
  end
  Kit.Meadow.Make(world, Engine.Color.Rgb(0x4FC3E8), Engine.Color.Rgb(0x35A9DC), 160, 6).Transform.Position = Vector3(0, water, 0)
  local foam = put('bare tile', 0, water + 0.04, 0, 0, 1, 'crowd/')
  foam.Transform.LocalScale = Vector3(10.7, 0.2, 10.7)
  foam:Get(Engine.MeshRenderer).Values:Set('_Color', Engine.Color(1.05, 1.1, 1.2, 1))
  Kit.Meadow.MakeYard(world, Engine.Color.Rgb(0x7FE0EE), 8.1, Vector3(0, water, 0))
  for _, row in ipairs(around) do
    local toy, x, z, turned, size = table.unpack(row)
    put(toy, x, math.abs(x) < half + 2 and math.abs(z) < half + 2 and beach or water, z, turned, size)
  end

  local ground = world:Create('Ground', nil, Engine.BoxCollider)
  ground.Layer = world.Layers:Find 'Terrain'
  ground:Get(Engine.BoxCollider).Size = Vector3(2 * half + 1, 0.02, 2 * half + 1)
end

local function build_view()
  local eye = world:Create('Camera', nil, Engine.Camera, Controller.CameraController)
  eye:Get(Engine.Camera).FieldOfView = 31
  camera = eye:Get(Controller.CameraController)
  camera:SetRotate(54, 0, 0)
  camera:SetPosition(0, 29, -18)
  camera:MoveTo(0, 23.4, 1.4)

  local canvas = Kit.Widgets.Canvas(world, 'Map signs').Transform
  local slab = widgets:Show(canvas, 'sign/cream', 'Found')
  slab.Rectangle:Pin(0.5, 1):Put(0, -22, 250, 80)
  widgets:Label(slab.Transform, texts[20], 19, Engine.Color.Rgb(0x75678C), Engine.TextAlignment.MiddleCenter).Rectangle:Fill(0, 42, 0, 8)
  counter = widgets:Label(slab.Transform, '', 28, nil, Engine.TextAlignment.MiddleCenter)
  counter.Rectangle:Fill(16, 10, 16, 32)

  local panel = widgets:Panel(canvas)
  bubble = panel.Rectangle
  bubble:Pin(0.5, 0):Put(0, 36, 656, 140)
  local face = widgets:Show(bubble, world.Assets:Get 'portraits/captain', 'Captain')
  face.Rectangle:At(14, -34, 160, 160)
  speech = widgets:Label(bubble, '', 26)
  speech.Rectangle:Fill(186, 18, 26, 22)
end

local function build_hero()
  local place = world:Create('Hero').Transform
  local made = put('captain', 0, 0, 0, 0, 0.6)
  made:Add(Engine.BlobShadow)
  made.Transform:SetParent(place, false)
  place:SetPose(Vector3(at.x - half, 0, at.y - half), Engine.Rotation.FromEuler(lean, 0, 0))
  hero = { transform = place, body = made.Transform, player = made:Add(Engine.ClipPlayer), turned = 150 }
  made.Transform.LocalEuler = Vector3(0, hero.turned, 0)
  play 'wave'
  player = world:Create('Player', nil, Zuz.Game.PathFindingPlayer):Get(Zuz.Game.PathFindingPlayer)
  player.Game = manager
end

local function clear_dots()
  for _, place in ipairs(way) do place.grid:SetColor(none) end
end

-- What happens at a cell, by the number of its event.
local events = {}

local function reward(cell, toy)
  local place = cell.toy.Transform.Position
  world.Effects:Play('confetti', place + Vector3(0, 0.8, 0))
  world.Sounds:Play 'win short'
  cell.grid.ESid = 0
  manager:SetReachable(cell.x, cell.y, 0)
  count(1)
end

local function vanish(cell)
  Engine.TransformTweens.ScaleTo(cell.toy.Transform, 0, 0.35):Ease(Engine.Ease.BackIn)
  cell.toy:Destroy(0.4)
end

events[1] = function(cell)
  reward(cell)
  manager:SetReachable(cell.x, cell.y, 1)
  Engine.TransformTweens.TurnTo(cell.toy.Transform:FindDeep 'lid', Vector3(-75, 0, 0), 0.4)
  world.Effects:Play('stars', cell.toy.Transform.Position + Vector3(0, 0.5, 0))
end

events[2] = function(cell)
  reward(cell)
  cell.toy:Add(Engine.ClipPlayer):Play(world.Assets:Get 'motions/frolic')
  world.Sounds:Play 'sheep'
  world.Effects:Play('hearts', cell.toy.Transform.Position + Vector3(0, 1, 0))
  local aside = manager:Cell(cell.x - 1, cell.y)
  manager:SetReachable(cell.x - 1, cell.y, 1)
  Engine.TransformTweens.MoveTo(cell.toy.Transform, aside.Transform.Position, 0.7)
end

events[3] = function(cell)
  reward(cell)
  vanish(cell)
end

events[4] = events[3]

local function arm(cell, on)
  cell.is_ready = on
  cell.grid.AutoSid = { on and cell.automatic or 0 }
end

-- From one pad to the other.
events[5] = function(cell)
  for _, other in pairs(cells) do
    if other ~= cell and other.automatic == 5 then
      -- Nobody could walk off a pad that works at once again.
      arm(cell, true)
      arm(other, false)
      world.Effects:Play('stars', hero.transform.Position)
      world.Sounds:Play 'whoosh 2'
      at = { x = other.x, y = other.y }
      hero.transform.Position = other.toy.Transform.Position + Vector3(0, 0.12, 0)
      Engine.TransformTweens.PunchScale(hero.transform, Vector3(0.15, -0.15, 0.15), 0.5, 2)
      return
    end
  end
end

local function happen(cell, event)
  play 'cheer'
  events[event](cell)
  say(found == all and event ~= 5 and 11 or event)
end

local function arrive()
  clear_dots()
  way = {}
  play 'idle'
  local here, there = cells[name(at.x, at.y)], wanted
  wanted = nil
  if here and here.automatic > 0 and here.is_ready then return happen(here, here.automatic) end
  if there and there.grid.ESid > 0 then happen(there, there.grid.ESid) end
end

-- The whole way in the world, and the cells of it that can be walked.
local function set_out(_, positions, walked)
  clear_dots()
  way, step, wanted = {}, 0, nil
  if walked.Count == 0 then
    play 'idle'
    return say(10)
  end
  for i = 0, walked.Count - 1 do
    local cell = manager:Cell(math.floor(walked[i].X), math.floor(walked[i].Y))
    way[i + 1] = { x = math.floor(walked[i].X), y = math.floor(walked[i].Y), place = positions[i], grid = cell }
    if i > 0 then cell:SetColor(dot) end
  end
  if positions.Count > walked.Count then
    local next = positions[walked.Count]
    wanted = cells[name(next.X + half + 0.5, next.Z + half + 0.5)]
  end
  step = 2
  if speech.Content == texts[10] then speech.Content = texts[0] end
  play 'walk'
  world.Sounds:Play('tap 1', 0.5)
end

local function touch(point)
  local place = Zuz.Game.PhysicsUtility.ScreenPosToWorldPos(point.X, point.Y)
  if place.Y == 0 then return end
  local x, y = math.floor(place.X + half + 0.5), math.floor(place.Z + half + 0.5)
  if x == at.x and y == at.y then
    local here = cells[name(x, y)]
    if here and here.automatic > 0 and #way == 0 then happen(here, here.automatic) end
    return
  end
  player:GetPathRoute(Vector2(at.x, at.y), Vector2(x, y))
end

local function turn_to(direction, delta)
  local far = (math.deg(math.atan(direction.X, direction.Z)) - hero.turned + 180) % 360 - 180
  hero.turned = hero.turned + math.max(-turning * delta, math.min(turning * delta, far))
  hero.body.LocalEuler = Vector3(0, hero.turned, 0)
end

local function walk(delta)
  local goal = way[step]
  if not goal then return arrive() end
  local position = hero.transform.Position
  local far = Vector3(goal.place.X - position.X, 0, goal.place.Z - position.Z)
  local length = math.sqrt(far.X * far.X + far.Z * far.Z)
  turn_to(far, delta)
  local stride = pace * delta
  if length > stride then
    hero.transform.Position = Vector3(position.X + far.X / length * stride, 0, position.Z + far.Z / length * stride)
    return
  end
  hero.transform.Position = Vector3(goal.place.X, 0, goal.place.Z)
  goal.grid:SetColor(none)
  local left = cells[name(at.x, at.y)]
  if left and not left.is_ready and (goal.x ~= at.x or goal.y ~= at.y) then arm(left, true) end
  at, step = { x = goal.x, y = goal.y }, step + 1
end

function map.open()
  world = Engine.World.Current
  widgets = Kit.Widgets(world.Assets)
  tables.open(function(game, language)
    for _, entry in ipairs(language.texts) do texts[entry.id] = entry.text end
    for _, place in ipairs(game.places) do places[place.mark] = place end
    build_island(game.map)
    build_view()
    build_hero()
    player.pathHandle = set_out
    count(0)
    say(0)
  end)
end

function map.update(delta)
  if not hero then return end
  if world.Input.WentDown then touch(world.Input.Position) end
  if #way > 0 then walk(delta) else turn_to(towards_player, delta) end
end

return map
