-- The control room: a page for each family of the client's controls. Each is a file in widgets/ that returns a table with
-- a title, an icon and build(room); what a page wants to do in each frame, it returns from there.

local families = { 'walk', 'drags', 'buttons', 'touches', 'list', 'texts', 'film', 'music', 'pictures', 'card', 'book', 'guide', 'yard', 'lamp', 'skill',
  'paper' }

local sheet = { x = 24, y = 124, width = 672, height = 1036 }
local dock = { y = 1192, step = sheet.width / #families }

local gallery = {}
local world, widgets, canvas, title, ground
local signs = {}

-- What pages are made with.
local room = {}

-- An object with some components below a place; returns the first of them.
function room.make(name, parent, kind, ...)
  return room.world:Create(name, parent, kind, ...):Get(kind)
end

function room.note(parent, text, x, y, width, size)
  local label = widgets:Label(parent, text, size or 21, Kit.Look.InkSoft, Engine.TextAlignment.UpperLeft)
  label.Rectangle:At(x, y, width, 200)
  return label
end

-- A panel with a title on cloth, half over its edge.
function room.panel(text, y, height, parent)
  local panel = widgets:Panel(parent or room.page).Rectangle
  panel:At(0, y, sheet.width, height)
  widgets:Cloth(panel, text, 25, Kit.Tone.Plum).Rectangle:At(54, -22, 44 + 15 * #text, 52)
  return panel
end

function room.toy(parent, name, x, y, size)
  local picture = widgets:Show(parent, world.Assets:Get('portraits/' .. name), name)
  picture.KeepsAspect = true
  picture.Rectangle:At(x, y, size, size)
  return picture
end

function room.tween(place, to, seconds) return Engine.TransformTweens.ScaleTo(place, to, seconds) end

-- A little joy for whatever was done.
function room.cheer(place) Engine.TransformTweens.PunchScale(place, Vector3(0.16, 0.16, 0), 0.35, 2) end

local function open(number)
  if room.page then room.page.Object:DestroyNow() end
  if room.leave then room.leave() end
  room.update, room.leave = nil, nil
  local family = require('widgets.' .. families[number])
  title.Content = family.title
  ground.Object:SetActive(not family.is_outdoors)
  room.page = room.make('Page', canvas.Transform, Engine.Rectangle)
  room.page:At(sheet.x, sheet.y, sheet.width, sheet.height)
  room.update = family.build(room)
  for i, sign in ipairs(signs) do
    sign.Transform.AnchoredPosition = Vector2(sign.Transform.AnchoredPosition.X, i == number and signs.high or signs.low)
  end
  -- It slides in a little: one sees that something has changed.
  room.page.AnchoredPosition = room.page.AnchoredPosition + Vector2(40, 0)
  Engine.InterfaceTweens.SlideTo(room.page, room.page.AnchoredPosition - Vector2(40, 0), 0.18)
end

function gallery:Start(root, level)
  world = Engine.World.Current
  widgets = Kit.Widgets(world.Assets)
  room.world, room.widgets = world, widgets
  local camera = world:Create('Camera', nil, Engine.Camera):Get(Engine.Camera)
  camera.Clearing, camera.Background = Engine.Clearing.Color, Engine.Color.Rgb(0x6A4BB8)
  camera.Transform.Position = Vector3(0, 0, -10)
  room.camera = camera
  canvas = Kit.Widgets.Canvas(world)
  room.canvas = canvas
  ground = widgets:Show(canvas.Transform, 'win/ground', 'Ground')
  ground.Rectangle:Fill()
  local cloth = widgets:Cloth(canvas.Transform, '', 32, Kit.Tone.Marigold)
  cloth.Rectangle:At(150, 24, 420, 64)
  title = cloth.Transform[0].Object:Get(Engine.Text)

  world:Create('Sound engine', nil, Zuz.Script.SoundEngine)
  world:Create('Music', nil, Zuz.Script.MusicController)

  for i, name in ipairs(families) do
    local family = require('widgets.' .. name)
    local sign = widgets:SignButton(canvas.Transform, family.icon, dock.step - 4, i % 2 == 0 and Kit.Tone.Cream or Kit.Tone.Sand)
    sign.Object.Name = name
    sign.Transform:At(sheet.x + (i - 1) * dock.step, dock.y, dock.step - 4, dock.step + 1)
    sign.Object:Add(Zuz.Script.UISound)
    sign.Clicked:Add(function() open(i) end)
    signs[i] = sign
  end
  signs.low = signs[1].Transform.AnchoredPosition.Y
  signs.high = signs.low + 14
  open(math.max(1, math.min(level, #families)))
end

function gallery:Update()
  if room.update then room.update(world.Clock.Delta) end
end

return gallery
