-- The camp on the upper half of the home screen. Its toys live there: they stroll about, greet, play, and jump when touched.

local yard = 3.7              -- how far from the middle they stroll
local pace, turning = 1.15, 260
local towards_player = 180

-- toy, x, z, turned, size
local scenery = {
  { 'windmill', 1.7, 5.4, 200, 1.08 }, { 'tent', -3.7, 2.7, 150, 1 }, { 'tent', 4, 2.5, 212, 1 }, { 'tank', 0, 1.7, 214, 1.05 },
  { 'crate', 3.9, 0.1, 25, 0.9 }, { 'barrel', -4, 0.3, 0, 1 }, { 'bush', -5.4, -1, 0, 1 }, { 'bush', 5.8, -2.8, 70, 0.9 },
  { 'rock', 5.5, -0.6, 20, 0.7 }, { 'rock', -5, -3.6, 100, 0.7 }, { 'daisy', -5.8, -2.8, 0, 0.8 }, { 'tulip', 5.1, -4.3, 0, 0.8 },
  { 'pine', -6.4, 5.4, 0, 1.25 }, { 'pine', -4.7, 7.6, 40, 1.3 }, { 'pine', -2.2, 9.4, 80, 1.15 }, { 'pine', 4.1, 8.4, 10, 1.2 },
  { 'pine', 5.6, 6.2, 60, 1.3 }, { 'pine', 7.8, 7.6, 0, 1.3 }, { 'pine', -8.8, 9, 0, 1.4 }, { 'oak', 10, 12, 30, 1.4 }, { 'oak', -11, 14, 0, 1.5 },
}

-- toy, x, z, what it does when it stands, how it walks, what it does when touched, its voice
local crew = {
  { 'captain', -1.9, -0.2, { 'wave', 'point', 'idle' }, 'walk', 'cheer', 'pop 1' },
  { 'pilot', 2, -0.2, { 'dance', 'wave', 'idle' }, 'walk', 'cheer', 'pop 2' },
  { 'knight', 0.2, -1.9, { 'swing', 'idle', 'wave' }, 'walk', 'cheer', 'sword' },
  { 'sheep', -2.7, -2.2, { 'graze', 'graze', 'breathe' }, 'trot', 'frolic', 'sheep' },
  { 'dog', 2.9, -2.1, { 'breathe', 'frolic' }, 'trot', 'frolic', 'dog' },
}

-- toy of the scenery, the fight that it leads to, where its sign floats
local ways = { { 'tank', 6, 2.2 }, { 'tent', 7, 2.5 } }

local camp = {}
local world, root, camera, sails
local toys, clips, hooks = {}, {}, {}

local function put(path, x, y, z, turned, size)
  local made = world:Instantiate(world.Assets:Get(path), Vector3(x, y, z), Engine.Rotation.FromEuler(0, turned, 0), root)
  made.Transform.LocalScale = Vector3(size, size, size)
  return made
end

local function clip(name)
  clips[name] = clips[name] or world.Assets:Get('motions/' .. name)
  return clips[name]
end

local function rest(toy)
  toy.state, toy.left, toy.goal = 'rest', 2 + math.random() * 5, nil
  toy.player:Continue(clip(toy.habits[math.random(#toy.habits)]), 0.2)
end

-- Places that are free: nobody walks through the tank or into a neighbour.
local function find_goal(toy)
  for _ = 1, 8 do
    local angle, far = math.random() * 2 * math.pi, math.sqrt(math.random()) * yard
    local x, z = math.sin(angle) * far, math.cos(angle) * far * 0.75 - 1.1
    local free = z < 0
    for _, other in ipairs(toys) do
      local near = other.goal or other
      free = free and (other == toy or (near.x - x) ^ 2 + (near.z - z) ^ 2 > 1.7 ^ 2)
    end
    if free then return { x = x, z = z } end
  end
end

local function stroll(toy)
  toy.goal = find_goal(toy)
  if not toy.goal then return rest(toy) end
  toy.state = 'stroll'
  toy.player:Continue(clip(toy.gait), 0.2)
end

local function turn(toy, wanted, delta)
  local way = (wanted - toy.turned + 180) % 360 - 180
  toy.turned = toy.turned + math.max(-turning * delta, math.min(turning * delta, way))
  return math.abs(way) < 1
end

local function step(toy, delta)
  if toy.state == 'stroll' then
    local x, z = toy.goal.x - toy.x, toy.goal.z - toy.z
    local far = math.sqrt(x * x + z * z)
    turn(toy, math.deg(math.atan(x, z)), delta)
    local stride = math.min(far, pace * delta)
    if far > 0 then toy.x, toy.z = toy.x + x / far * stride, toy.z + z / far * stride end
    if far < 0.05 then rest(toy) end
  else
    turn(toy, towards_player + toy.glance, delta)
    toy.left = toy.left - delta
    if toy.left < 0 then stroll(toy) end
  end
  toy.transform.LocalPosition = Vector3(toy.x, 0, toy.z)
  toy.transform.LocalEuler = Vector3(0, toy.turned, 0)
end

-- A sign over a toy that leads to a fight.
local function add_way(toy, way, on_fight)
  local hook = world:Create('Way to ' .. way[2], root, Engine.SpriteRenderer)
  hook:SetActive(false)
  hook.Transform.Position = toy.Transform.Position + Vector3(0, way[3], 0)
  hook.Transform.LocalScale = Vector3(0.6, 0.6, 0.6)
  hook:Get(Engine.SpriteRenderer).Sprite = world.Assets:Get 'portraits/shield'
  local level = hook:Add(Zuz.Game.HookLevel)
  level.m_ScaleTransform, level.level, level.onTouchLevel = hook.Transform, way[2], on_fight
  hook:SetActive(true)
  hooks[#hooks + 1] = level
end

function camp.build(on_fight)
  world = Engine.World.Current
  root = world:Create('Camp').Transform
  toys, clips, hooks = {}, {}, {}
  put('grounds/day', 0, 0, 0, 0, 1)
  Kit.Meadow.MakeYard(world, Engine.Color.Rgb(0xF5DE9C), 4.9, Vector3(0, 0, -0.3)).Transform:SetParent(root)
  for _, row in ipairs(scenery) do
    local toy, x, z, turned, size = table.unpack(row)
    -- What is far away needs less detail.
    local made = put((z > 5.9 and 'crowd/' or 'toys/') .. toy, x, 0, z, turned, size)
    for _, way in ipairs(ways) do
      if way[1] == toy and x <= 0 then add_way(made, way, on_fight) end
    end
    if toy == 'windmill' then sails = made.Transform:FindDeep('sails') end
  end

  camera = world:Create('Camera', root, Engine.Camera):Get(Engine.Camera)
  camera.Area = Engine.Rect(0, 0.5, 1, 0.5)
  camera.FieldOfView = 33
  camera.Transform:SetPose(Vector3(0, 4.6, -17.6), Engine.Rotation.FromEuler(16.4, 0, 0))

  for i, row in ipairs(crew) do
    local name, x, z, habits, gait, joy, voice = table.unpack(row)
    local made = put('toys/' .. name, x, 0, z, towards_player, 1)
    made:Add(Engine.BlobShadow)
    local toy = {
      name = name, x = x, z = z, turned = towards_player, glance = -x * 5, habits = habits, gait = gait, joy = joy, voice = voice,
      transform = made.Transform, player = made:Add(Engine.ClipPlayer),
    }
    toys[i] = toy
    rest(toy)
    toy.left = 1 + 2 * i
  end
end

function camp.show(on) root.Object:SetActive(on) end

function camp.update(delta)
  if not root.Object.IsActive then return end
  sails.LocalEuler = Vector3(0, 0, (world.Clock.Seconds * 28) % 360)
  for i, hook in ipairs(hooks) do hook.m_ScaleTransform.LocalEuler = Vector3(0, 0, 8 * math.sin(world.Clock.Seconds * 2.5 + i)) end
  for _, toy in ipairs(toys) do step(toy, delta) end
end

local function distance(point, place)
  local seen = camera:WorldToScreen(place)
  return math.sqrt((seen.X - point.X) ^ 2 + (seen.Y - point.Y) ^ 2)
end

-- A sign leads to its fight, and the nearest toy under a finger jumps for joy.
function camp.touch(point)
  for _, hook in ipairs(hooks) do
    if distance(point, hook.Transform.Position) < 40 then return hook:OnTouched() end
  end
  local best, nearest = nil, 70
  for _, toy in ipairs(toys) do
    local far = distance(point, toy.transform.Position + Vector3(0, 0.9, 0))
    if far < nearest then best, nearest = toy, far end
  end
  if not best then return end
  best.state, best.left, best.goal = 'joy', 2.4, nil
  best.player:Play(clip(best.joy), 0.1)
  world.Sounds:Play(best.voice, 0.7)
  world.Effects:Play('hearts', best.transform.Position + Vector3(0, 2.2, 0))
end

return camp
