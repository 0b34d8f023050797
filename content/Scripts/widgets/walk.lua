-- A stick that walks, runs and locks; swipes that look round, and a compass that follows; a name that stays over a head.

local family = { title = 'Walk', icon = 'move', is_outdoors = true }

local speeds = { walk = 1.9, run = 4.4 }
local edge = 6.5

function family.build(room)
  local world, widgets, page = room.world, room.widgets, room.page
  local meadow = room.make('Meadow', nil, Engine.Transform)
  world:Instantiate(world.Assets:Get 'grounds/day', meadow)
  -- Low things near him, tall ones so far out that they never stand before the eye.
  local function plant(toys, far, size)
    for i, toy in ipairs(toys) do
      local angle = (i + far) * 2 * math.pi / #toys
      local made = world:Instantiate(world.Assets:Get('toys/' .. toy), meadow)
      made.Transform:SetPose(Vector3(math.sin(angle) * far, 0, math.cos(angle) * far), Engine.Rotation.FromEuler(0, math.deg(angle) + 180, 0))
      made.Transform.LocalScale = Vector3(size, size, size)
    end
  end
  plant({ 'rock', 'crate', 'daisy', 'barrel', 'bush', 'tulip', 'crate', 'rock', 'daisy' }, 7, 1)
  plant({ 'pine', 'tent', 'oak', 'pine', 'windmill', 'pine', 'oak', 'tent', 'pine', 'oak', 'castle', 'pine' }, 25, 1.7)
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
    idle = 'A little to walk, far up to run. Swipe over the meadow to look round.',
    walk = 'Farther up he runs.',
    run = 'Hold it there until the circle closes: then he runs on without you.',
    locked = 'Tap the stick to stop him.',
  }

  local looking, distance = 0, 19
  local swipe = room.make('Swipe', meadow, Zuz.UI.SwipeOnScreen)
  swipe.rangeForbidden = 0
  swipe.onMove:Add(function(by) looking = looking + by.X * 12 end)
  local zoom = page.Object:Add(Zuz.UI.Zoomer)
  zoom.onZoom = function(_, by) distance = math.max(10, math.min(22, distance - by)) end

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
      -- Up on the stick is away from the eye.
      local wanted = looking + math.deg(math.atan(way.X, way.Y))
      turned = turned + ((wanted - turned + 180) % 360 - 180) * math.min(1, 10 * delta)
      local step, angle = speeds[state] * delta, math.rad(wanted)
      local function keep(value) return math.max(-edge, math.min(edge, value)) end
      place = Vector3(keep(place.X + math.sin(angle) * step), 0, keep(place.Z + math.cos(angle) * step))
    end
    captain.Transform:SetPose(place, Engine.Rotation.FromEuler(0, turned, 0))
    compass.offset = looking / 360
    local eye = Engine.Rotation.FromEuler(17, looking, 0)
    camera.Transform:SetPose(place + Vector3(0, 1.6, 0), eye)
    camera.Transform:Translate(Vector3(0, 0, -distance))
  end
end

return family
