-- Small parts that games with rules in scripts are made of: a taxi that drives by itself, hears what it hits, and is followed.

local family = { title = 'Yard', icon = 'robot', is_outdoors = true }

local start, wall = -9, 9
local helpers = DiviveZeri

function family.build(room)
  local world, widgets = room.world, room.widgets
  local yard = room.make('Yard', nil, Engine.Transform)
  world:Instantiate(world.Assets:Get 'grounds/day', yard)
  local function put(toy, x, z, turn, size)
    local made = world:Instantiate(world.Assets:Get('toys/' .. toy), yard)
    made.Transform:SetPose(Vector3(x, 0, z), Engine.Rotation.FromEuler(0, turn or 0, 0))
    made.Transform.LocalScale = Vector3(size or 1, size or 1, size or 1)
    return made
  end
  for i = 0, 5 do put(i % 2 == 0 and 'pine' or 'oak', i % 2 == 0 and -6 or 9, i * 5 - 10, 0, 1.3) end

  local function strip(pattern, x, width)
    local shown = room.make(pattern, yard, Engine.SpriteRenderer)
    shown.Sprite, shown.Style, shown.Size = widgets:Picture('pattern/' .. pattern), Engine.SpriteStyle.Tiled, Vector2(40, width)
    shown.Transform:SetPose(Vector3(x, 0.03, 0), Engine.Rotation.FromEuler(90, 90, 0))
    return shown
  end
  strip('stone', 0, 3.2)
  -- The picture of the river runs on inside of itself.
  local river = strip('water', 5.8, 2.4)
  river.Material = Engine.Material 'flowing'
  river.Values:Set('_Speed', Vector4(0.25, 0, 0, 0))
  river.Object:Add(Render.SpriteUVTranslate)

  -- The wall is told by its tag, which it gets as it comes to life.
  local crates = Engine.SceneObject 'Wall'
  local tags, entry = crates:Add(Kesh.MiniGameBase.DiviveZeriTag), Kesh.MiniGameBase.DiviveZeriTagObject()
  entry.Object, entry.Tag = crates, 'wall'
  tags.mObjects:Add(entry)
  local stop = crates:Add(Engine.BoxCollider)
  stop.Size = Vector3(6, 2, 1)
  world:Instantiate(crates, Vector3(0, 1, wall), nil).Transform:SetParent(yard)
  for i = -1, 1 do put('crate', i * 1.4, wall) end

  local taxi = put('taxi', 0, start)
  local box = taxi:Add(Engine.BoxCollider)
  box.Offset, box.Size = Vector3(0, 0.7, 0), Vector3(1.6, 1.4, 3)
  local body = taxi:Add(Engine.Body3D)
  body.GravityShare, body.Frozen = 0, Engine.Axes.Turn
  local drive = taxi:Add(helpers.ModeControlCommon.SingleMove)
  drive.rigidbody = body

  local horn = taxi:Add(Kesh.MiniGameBase.AudioPlayer)
  for _, sound in ipairs { 'bicycle bell', 'motor start', 'crash' } do horn.clipList:Add(world.Assets:Get('sounds/' .. sound)) end

  -- Two lamps that are green as long as the way is free.
  local lamps = room.make('Lamps', yard, Kesh.MiniGameBase.MaterialSwitcher)
  for name, color in pairs { go = 0x35C26B, stop = 0xE8473F } do
    local paint = world.Assets:Get('materials/lit'):Copy()
    paint.Name, paint.Color = name, Engine.Color.Rgb(color)
    lamps.materials:Add(paint)
  end
  for _, x in ipairs { -2.6, 2.6 } do lamps.renderers:Add(put('beach ball', x, wall - 1.4):Get(Engine.MeshRenderer)) end
  lamps:SwitchByName 'go'

  local mill = put('windmill', -3.6, 4, 150)
  mill:Add(helpers.VavoRuvOze.SelfRotate).rotateSpeed = Vector3(0, 0.6, 0)

  -- Who dances can be left behind as a statue, which falls.
  local dancer = put('clown', 3, 1, 200)
  dancer:Add(Engine.ClipPlayer):Play(world.Assets:Get 'motions/dance')
  local statue

  local eye = room.make('Eye', yard, Engine.Camera)
  eye.FieldOfView = 40
  local follow = eye.Object:Add(FollowCamera)
  follow.target = taxi
  follow.waitOffset, follow.waitRot = Vector3(0, 0, 17), Vector3(32, 0, 0)
  follow.runOffset, follow.runRot = Vector3(0, 0, 13), Vector3(20, 24, 0)
  follow:watchWait(true)
  room.camera.Object:SetActive(false)

  local panel = widgets:Panel(room.page, Kit.Tone.Night).Rectangle
  panel:At(0, 780, 672, 256)
  local note = room.note(panel, '', 36, 156, 400, 24)
  note.Color = Engine.Color.Rgb(0xCFC2F0)
  local sign = widgets:Label(panel, 'Toy taxi', 26, Engine.Color.White, Engine.TextAlignment.MiddleCenter)
  sign.Rectangle:At(436, 150, 220, 44)

  local touched = helpers.ZadizOziduDava.LuaPhysicsContainer.AddOrGetPhysicsContainer(taxi)
  touched:SetCollisionEnter(function(contact)
    if contact.Other.Object.Tag ~= 'wall' or not drive.isMove then return end
    drive.isMove = false
    horn:PlayOneShotByName 'crash'
    lamps:SwitchByName 'stop'
    follow:watchWait(false)
    note.Content = 'It has heard the wall.'
  end)

  local acts = {
    { 'Drive', function()
      taxi.Transform.Position = Vector3(0, 0, start)
      drive.isMove = true
      lamps:SwitchByName 'go'
      horn:PlayOneShotByIndex(1)
      follow:watchRun(false)
      note.Content = 'It keeps its speed, whatever holds it up.'
    end },
    { 'Horn', function()
      horn:PlayOneShotByIndex(0)
      Kesh.MiniGameBase.MiniVibration.PlayPreset(Kesh.MiniGameBase.MiniVibration.PresetType.MediumImpact)
    end },
    { 'Statue', function()
      if statue then
        statue:Boom()
        statue = nil
        note.Content = 'The statue falls as it stood.'
        return
      end
      statue = dancer:Add(helpers.ZadizOziduDava.aff_BakeMesh)
      statue.parent, statue.mat = yard, world.Assets:Get 'materials/lit'
      note.Content = 'A copy dances along. Once more lets it fall.'
    end },
  }
  for i, act in ipairs(acts) do
    local button = widgets:Button(panel, act[1], i == 1 and Kit.Tone.Marigold or Kit.Tone.Cream, Vector2(190, 90), 30)
    button.Rectangle:At(34 + (i - 1) * 206, 40, 190, 90)
    button.Clicked:Add(act[2])
  end
  note.Content = 'Let it drive against the wall.'

  room.leave = function()
    yard.Object:DestroyNow()
    room.camera.Object:SetActive(true)
  end
end

return family
