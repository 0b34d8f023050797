-- A book whose pages turn, and something to aim at.

local family = { title = 'Book and bow', icon = 'book' }

local pages, turn_time = 5, 0.7

function family.build(room)
  local world, widgets = room.world, room.widgets

  -- The book stands in the world; a camera of its own films it for the panel.
  local panel = room.panel('Any page', 26, 560)
  local film = Engine.RenderTexture(1224, 800)
  local far = Vector3(500, 0, 0)
  local book = room.make('Book', nil, Engine.Transform)
  book.Position = far
  local camera = room.make('Eye', book, Engine.Camera)
  camera.Transform.LocalPosition, camera.FieldOfView, camera.Target = Vector3(0, -0.1, -8.4), 30, film
  camera.Clearing, camera.Background = Engine.Clearing.Color, Engine.Color.Rgb(0xDFC596)
  camera.IsMain = false
  local frame = widgets:Show(panel, 'panel/sand', 'Frame')
  frame.Rectangle:At(30, 44, 612, 400)
  frame.Object:Add(Engine.Mask)
  local screen = room.make('Screen', frame.Transform, Engine.RawImage)
  screen.Rectangle:Fill()
  screen.Picture = film

  local stories = {}
  for i = 1, pages do
    local paper = Engine.Material('sprite', Engine.Color.White, world.Assets:Get('skin/story/' .. i).Texture)
    paper.Queue, paper.IsTwoSided = 2000, true
    stories[i] = paper
  end
  local function page(name, parent, x, depth)
    local made = room.make(name, parent, Zuz.Render.FilledSprite)
    made.sprite = world.Assets:Get 'skin/story/1'
    made:Init()
    made.Transform.LocalPosition = Vector3(x, 0, depth)
    return made.Object:Get(Engine.MeshRenderer)
  end
  local half = world.Assets:Get('skin/story/1').Size.X / 2
  local left = page('Left', book, -half, 0.02)
  left.Material = stories[1]
  local below = page('Below', book, half, 0.02)
  local cloth = Engine.Material('sprite', Engine.Color.Rgb(0x7A58D1), EmptySprite.Get().Texture)
  cloth.Queue, cloth.IsTwoSided = 2000, true
  for side = -1, 1, 2 do
    local cover = page('Cover', book, side * half, 0.05)
    cover.Material, cover.Transform.LocalScale = cloth, Vector3(1.06, 1.07, 1)
  end
  local hinge = room.make('Hinge', book, Engine.Transform)
  local turning = page('Turning', hinge, half, 0)

  local flips = book.Object:Add(Zuz.UI.FlipBookController)
  flips.Enabled = false
  for _, paper in ipairs(stories) do flips.page_material:Add(paper) end
  flips.mesh, flips.di_mesh, flips.minLoop = turning, below, 2
  flips.Enabled = true

  local note = room.note(panel, 'It turns until you say stop, and then two pages more.', 36, 462, 380, 22)
  local is_turning, angle = true, 0
  local stop = widgets:Button(panel, 'Stop', Kit.Tone.Marigold, Vector2(210, 80), 34)
  stop.Rectangle:At(430, 456, 210, 80)
  stop.Clicked:Add(function()
    if not is_turning then
      is_turning, stop.Label.Content = true, 'Stop'
      flips.Enabled = false
      flips.Enabled = true
      return
    end
    flips:Stop(function()
      is_turning, angle, stop.Label.Content = false, 0, 'Turn'
      note.Content = 'This is your page.'
      world.Sounds:Play 'hint'
    end)
  end)

  -- Each shot drives the pieces apart.
  local range = room.panel('Steady hands', 644, 392)
  local target = room.toy(range, 'target', 210, 26, 250)
  local aim = room.make('Aim', range, Zuz.UI.Crosshair)
  aim.Object:Add(Engine.Rectangle)
  aim.Transform:At(336, 150, 0, 0)
  aim.middleImage = widgets:Show(aim.Transform, 'aim/dot', 'Dot')
  aim.m_CrosshairSprite = widgets:Picture 'aim/piece'
  aim.spaceMultiplierPerShot, aim.m_GunRecoverSpeed, aim.fadeInSpeed = 60, 12, 6
  aim:CreateImgs()
  aim:Show()
  local fire = widgets:Button(range, 'Shoot', Kit.Tone.Enemy, Vector2(280, 84), 36)
  fire.Rectangle:At(196, 290, 280, 84)
  fire.Clicked:Add(function()
    aim:OnWeaponFire()
    world.Sounds:Play 'arrow'
    room.cheer(target.Transform)
  end)

  room.leave = function() book.Object:DestroyNow() end

  return function(delta)
    if not is_turning then return end
    angle = angle + delta / turn_time * 180
    if angle >= 180 then
      -- What has been turned lies on the left from now on.
      left.Material = turning.Material
      angle = 0
      flips:OnFlipLast()
    end
    hinge.LocalEuler = Vector3(0, angle, 0)
    -- From behind it would be read backwards.
    turning.Transform.LocalScale = Vector3(angle > 90 and -1 or 1, 1, 1)
  end
end

return family
