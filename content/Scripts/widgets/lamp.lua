-- Light that costs next to nothing: a shadow that is only pressed flat, and a wall whose light was painted beforehand.

local family = { title = 'Lamp', icon = 'moon', is_outdoors = true }

function family.build(room)
  local world, widgets = room.world, room.widgets
  local place = room.make('Place', nil, Engine.Transform)
  world:Instantiate(world.Assets:Get 'grounds/night', place)
  local booth = world:Instantiate(world.Assets:Get 'widgets/booth', place)
  booth.Transform.LocalPosition = Vector3(0, 0, 4.4)
  local painted = booth.Transform:FindDeep('Wall').Object:Get(Zuz.Battle.PrefabLightmapInfo)

  -- Two clowns: one is seen, the other is his shadow.
  local dark = Engine.Material 'planar'
  dark.Queue, dark.Blending, dark.WritesDepth, dark.Color = 3000, Engine.Blending.Alpha, false, Engine.Color.Rgb(0x140C33, 0.55)
  dark.Stencil = Engine.Stencil(64, Engine.Comparison.NotEqual, Engine.StencilChange.Replace, 64, 64)
  local function dress(part, material)
    local shown = part.Object:Get(Engine.MeshRenderer)
    if shown then shown.CastsShadow, shown.Material = false, material or shown.Material end
    for i = 0, part.ChildCount - 1 do dress(part[i], material) end
  end
  local function dancer(material)
    local made = world:Instantiate(world.Assets:Get 'toys/clown', place)
    made.Transform.LocalEuler = Vector3(0, 180, 0)
    dress(made.Transform, material)
    made:Add(Engine.ClipPlayer):Play(world.Assets:Get 'motions/dance')
  end
  dancer()
  dancer(dark)

  local lamp = world:Instantiate(world.Assets:Get 'toys/lantern', place)
  lamp.Transform.LocalScale = Vector3(0.7, 0.7, 0.7)
  local shadow = lamp:Add(Zuz.Battle.PlanarShadow)
  shadow.sun, shadow.projectPlane = lamp.Transform, place.Object
  local function hang(share)
    lamp.Transform.LocalPosition = Vector3(share * 6 - 3, 4.4, -1)
    shadow:InitSunProperty()
    shadow:CalculateProjectionMT()
  end

  local eye = room.make('Eye', place, Engine.Camera)
  eye.FieldOfView = 36
  eye.Transform:SetPose(Vector3(0, 5.6, -15), Engine.Rotation.FromEuler(14, 0, 0))
  room.camera.Object:SetActive(false)

  local panel = widgets:Panel(room.page, Kit.Tone.Night).Rectangle
  panel:At(0, 800, 672, 236)
  widgets:Label(panel, 'Move the lamp', 28, Engine.Color.White).Rectangle:At(40, 26, 400, 40)
  local slider = widgets:Slider(panel, 580, 0.3)
  slider.Transform:At(46, 92, 580, 14)
  slider.Changed:Add(hang)
  hang(0.3)
  local button = widgets:Button(panel, 'Painted light', Kit.Tone.Marigold, Vector2(300, 84), 30)
  button.Rectangle:At(186, 134, 300, 84)
  button.Clicked:Add(function()
    painted.Enabled = not painted.Enabled
    world.Sounds:Play(painted.Enabled and 'switch on' or 'switch off')
  end)

  room.leave = function()
    place.Object:DestroyNow()
    room.camera.Object:SetActive(true)
  end
end

return family
