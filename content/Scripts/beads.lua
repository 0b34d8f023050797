-- A dancer made of beads, one at each corner of a clown's skin. A touch lets them go: they fall through a hoop onto a drum,
-- and both tell this script what has touched them.

local beads = {}

-- Of all corners only some get a bead.
local every = 8

local world, root, clown, cloud, note
local is_falling, drummed, passed = false, 0, 0

local function put(path, x, y, z, size)
  local made = world:Instantiate(world.Assets:Get(path), Vector3(x, y, z), Engine.Rotation.FromEuler(0, 180, 0), root)
  made.Transform.LocalScale = Vector3(size, size, size)
  return made
end

local function tell()
  note.Content = is_falling and string.format('%d on the drum, %d through the hoop', drummed, passed) or 'Touch him: he is only beads'
end

-- Leaves a part and all below it with few corners, and says how each of them was painted.
local function thin(part, paints)
  local skin = part.Object:Get(Engine.MeshRenderer)
  if skin then
    local full, few = skin.Mesh, Engine.Mesh()
    for i = 0, full.Positions.Count - 1, every do
      few.Positions:Add(full.Positions[i])
      paints[#paints + 1] = full.Colors[i]
    end
    skin.Mesh, skin.Enabled = few, false
  end
  for i = 0, part.ChildCount - 1 do thin(part[i], paints) end
end

local function dance()
  if clown then clown:DestroyNow() end
  if cloud then
    for _, bead in pairs(cloud.list_Obj) do bead:Destroy() end
  end
  is_falling, drummed, passed = false, 0, 0
  clown = put('toys/clown', 0, 3.3, 0, 2)
  clown:Add(Engine.ClipPlayer):Play(world.Assets:Get 'motions/dance')
  local paints = {}
  thin(clown.Transform, paints)

  local bead = put('crowd/snowball', 0, -20, 0, 0.62)
  bead:Add(Engine.SphereCollider).Radius = 0.22
  local body = bead:Add(Engine.Body3D)
  body.GravityShare, body.Kind, body.Mass = 0, Engine.BodyKind.Kinematic, 0.1
  cloud = ScriptFight.sf_BakeMesh()
  cloud:GeneratePoint(bead, clown, root)
  for i, one in pairs(cloud.list_Obj) do
    local paint = paints[i + 1]
    local color = Engine.Color((paint & 255) / 255, (paint >> 8 & 255) / 255, (paint >> 16 & 255) / 255, 1)
    one:Get(Engine.MeshRenderer).Values:Set('_Color', color)
  end
  tell()
end

local function touch()
  if is_falling then return dance() end
  is_falling = true
  cloud:Boom()
  world.Sounds:Play 'pot break'
  tell()
end

function beads.update()
  if cloud and not is_falling then cloud:RefreshPoint() end
end

function beads.open()
  world, clown, cloud = Engine.World.Current, nil, nil
  root = world:Create('Stage').Transform
  put('grounds/theatre', 0, 0, 0, 1)
  local floor = world:Create('Floor', root, Engine.BoxCollider)
  floor:Get(Engine.BoxCollider).Size, floor:Get(Engine.BoxCollider).Offset = Vector3(40, 2, 40), Vector3(0, -1, 0)
  local camera = world:Create('Camera', root, Engine.Camera):Get(Engine.Camera)
  camera.FieldOfView = 34
  camera.Transform:SetPose(Vector3(0, 5.2, -17.5), Engine.Rotation.FromEuler(4, 0, 0))

  local drum = put('toys/drum', 0, 0, 0, 2)
  local skin = drum:Add(Engine.BoxCollider)
  skin.Size, skin.Offset = Vector3(1, 0.7, 1), Vector3(0, 0.35, 0)
  local heard = 0
  ScriptFight.LuaPhysicsContainer.AddOrGetPhysicsContainer(drum):SetCollisionEnter(function()
    drummed = drummed + 1
    if world.Clock.Time - heard > 0.07 then
      heard = world.Clock.Time
      world.Sounds:Play('bounce 1', 0.5)
      Engine.TransformTweens.PunchScale(drum.Transform, Vector3(0.06, -0.1, 0.06), 0.2, 2)
    end
    tell()
  end)

  local hoop = world:Create('Hoop', root, Engine.BoxCollider)
  hoop.Transform.Position = Vector3(0, 2.4, 0)
  local inside = hoop:Get(Engine.BoxCollider)
  inside.Size, inside.IsTrigger = Vector3(2.2, 0.3, 2.2), true
  local ring = world:Instantiate(world.Assets:Get 'toys/swim ring', hoop.Transform)
  ring.Transform.LocalScale = Vector3(2.2, 2.2, 2.2)
  ScriptFight.LuaPhysicsContainer.AddOrGetPhysicsContainer(hoop):SetLuaTriggerEnter(function()
    if not is_falling then return end
    passed = passed + 1
    tell()
  end)

  local canvas = Kit.Widgets.Canvas(world, 'Front').Transform
  local area = world:Create('Touch', canvas, Engine.TouchArea)
  area.Transform:Fill()
  area:Add(Engine.PointerListeners):On(Engine.PointerEventKind.Down):Add(touch)
  note = Kit.Widgets(world.Assets):PictureLabel(canvas, '', 32)
  note.Object.Name = 'Count'
  note.Rectangle:At(20, 1160, 680, 60)
  dance()
end

return beads
