-- A stick that walks, runs and locks; a compass that turns along; a name that stays over a head.

local family = { title = 'Walk', icon = 'move', is_outdoors = true }

local speeds = { walk = 1.9, run = 4.4 }
local edge = 6.5

function family.build(room)
  local world, widgets, page = room.world, room.widgets, room.page
  local meadow = room.make('Meadow', nil, Engine.Transform)
  world:Instantiate(world.Assets:Get 'grounds/day', meadow)
  -- Behind him and beside, never between him and the eye.
  for i, toy in ipairs { 'pine', 'crate', 'oak', 'windmill', 'pine', 'rock', 'tent', 'pine', 'well', 'oak', 'barrel' } do
    local angle, far = math.rad(-110 + i * 18.5), 9 + i % 3 * 1.6
    local made = world:Instantiate(world.Assets:Get('toys/' .. toy), meadow)
    made.Transform:SetPose(Vector3(math.sin(angle) * far, 0, math.cos(angle) * far), Engine.Rotation.FromEuler(0, math.deg(angle) + 180, 0))
  end
  local captain = world:Instantiate(world.Assets:Get 'toys/captain', meadow)
  captain:Add(Engine.BlobShadow)
  local player = captain:Add(Engine.ClipPlayer)
  local clips = {}
  for _, name in ipairs { 'idle', 'walk', 'run' } do clips[name] = world.Assets:Get('motions/' .. name) end
  player:Play(clips.idle)

  local camera = room.make('Eye', meadow, Engine.Camera)
  camera.FieldOfView = 40
  room.camera.Object:SetActive(false)

  local name = widgets:Show(page, 'pill/dark', 'Name').Rectangle
  name.Size = Vector2(150, 38)
  local label = widgets:Label(name, 'Captain', 21, Engine.Color.White, Engine.TextAlignment.MiddleCenter)
  label.Rectangle:Fill()
  local above = room.make('Above', captain.Transform, Engine.Transform)
  above.LocalPosition = Vector3(0, 2.5, 0)
  room.make('Names', meadow, Zuz.Script.PosASyn):SyncPosUI(above, camera, room.canvas, name)

  local case = widgets:Show(page, 'panel/night', 'Compass')
  case.Rectangle:At(86, 2, 500, 84)
  case.Object:Add(Engine.Mask)
  local compass = room.make('Strip', case.Transform, Zuz.UI.CompassImage)
  compass.Sprite, compass.range = world.Assets:Get 'skin/compass/strip', 0.42
  compass.Rectangle:Fill(0, 6, 0, 6)
  widgets:Icon(page, 'fold', 30, Engine.Color.Rgb(0xFFB01F)).Rectangle:At(321, 78, 30, 30)

  local panel = widgets:Panel(page, Kit.Tone.Night).Rectangle
  panel:At(0, 720, 672, 316)
  local ring = widgets:Show(panel, 'stick/ring', 'Stick')
  ring.CatchesPointer = true
  ring.Rectangle:At(40, 44, 220, 220)
  local progress = widgets:Show(ring.Transform, 'ring/marigold', 'Lock')
  progress.Kind, progress.FillMethod, progress.FillOrigin = Engine.ImageKind.Filled, Engine.FillMethod.Radial360, Engine.FillOrigin.Top
  progress.Rectangle:Fill(-12, -12, -12, -12)
  local thumb = widgets:Show(ring.Transform, 'stick/knob', 'Thumb')

  local stick = ring.Object:Add(Zuz.UI.Joystick)
  stick.walkImage, stick.thumbImage, stick.progressImage, stick.parentTransform = ring, thumb, progress, ring.Rectangle
  stick.walkRadiusBase, stick.runRadiusBase, stick.lockTime = 0.38, 0.66, 1.2

  widgets:Label(panel, 'Hold the stick', 32, Engine.Color.White).Rectangle:At(320, 56, 330, 44)
  local note = room.note(panel, '', 320, 106, 320, 23)
  note.Color = Engine.Color.Rgb(0xCFC2F0)
  local hints = {
    idle = 'Push it a little to walk. Push it far up to run.',
    walk = 'Farther up he runs.',
    run = 'Hold it there until the circle closes: then he runs on without you.',
    locked = 'Tap the stick to stop him.',
  }

  local state, way, turned = 'idle', Vector2(0, 0), 180
  stick.onWalk:Add(function(to) state, way = 'walk', to end)
  stick.onRun:Add(function(to) state, way = 'run', to end)
  stick.onEndMove:Add(function() state = 'idle' end)

  room.leave = function()
    meadow.Object:DestroyNow()
    room.camera.Object:SetActive(true)
  end

  return function(delta)
    local moves = state ~= 'idle' and (way.X ~= 0 or way.Y ~= 0)
    player:Continue(clips[moves and state or 'idle'], 0.15)
    note.Content = hints[stick.m_Lock and 'locked' or state]
    local place = captain.Transform.Position
    if moves then
      local wanted = math.deg(math.atan(way.X, way.Y))
      turned = turned + ((wanted - turned + 180) % 360 - 180) * math.min(1, 10 * delta)
      local step = speeds[state] * delta
      place = Vector3(math.max(-edge, math.min(edge, place.X + way.X * step)), 0, math.max(-edge, math.min(edge, place.Z + way.Y * step)))
    end
    captain.Transform:SetPose(place, Engine.Rotation.FromEuler(0, turned, 0))
    compass.offset = turned / 360
    camera.Transform:SetPose(place + Vector3(0, 8.6, -17), Engine.Rotation.FromEuler(30, 0, 0))
  end
end

return family
