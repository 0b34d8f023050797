-- Pictures that show numbers, turn on a wheel, and change how they look.

local family = { title = 'Pictures', icon = 'compass' }

local talents = { 'Speed', 'Strength', 'Luck', 'Wit', 'Charm', 'Sleep' }
local wheel_toys = { 'cake', 'drum', 'crown', 'kite', 'whale' }
local reach = 108

function family.build(room)
  local world, widgets = room.world, room.widgets

  -- Six talents, shown as one figure. It moves to new values instead of jumping.
  local card = room.panel('Talents', 26, 356)
  local middle = Vector2(178, -190)
  local function figure(color, edge, width)
    local made = room.make('Radar', card, Zuz.Script.Radar)
    made.Rectangle:At(middle.X, -middle.Y, 0, 0)
    made.Color, made._edgeColor, made._edgeWidth = color, edge, width
    return made
  end
  for ring = 3, 1, -1 do
    local even = {}
    for i = 1, #talents do even[i] = reach * ring / 3 end
    figure(Engine.Color.Rgb(ring == 2 and 0xFFF6E5 or 0xF6E3C4), Engine.Color.Rgb(0xDFC596), 3):EasyRadar(even)
  end
  local radar = figure(Engine.Color.Rgb(0x7A58D1, 0.6), Engine.Color.Rgb(0x523799), 5)
  for i, talent in ipairs(talents) do
    local angle = (i - 1) / #talents * 2 * math.pi
    local label = widgets:Label(card, talent, 19, Kit.Look.InkSoft, Engine.TextAlignment.MiddleCenter)
    label.Rectangle:At(middle.X + math.sin(angle) * (reach + 34) - 60, -middle.Y - math.cos(angle) * (reach + 22) - 16, 120, 32)
  end
  local shown, wanted = {}, {}
  local function throw()
    for i = 1, #talents do
      wanted[i] = reach * (0.25 + 0.75 * math.random())
      shown[i] = shown[i] or reach * 0.2
    end
  end
  throw()
  local toy = room.toy(card, 'captain', 400, 30, 190)
  local train = widgets:Button(card, 'Train', Kit.Tone.Marigold, Vector2(240, 84), 34)
  train.Rectangle:At(384, 236, 240, 84)
  train.Clicked:Add(function()
    world.Sounds:Play 'cheer small'
    room.cheer(toy.Transform)
    throw()
  end)

  -- A wheel whose things stay upright.
  local fair = room.panel('The wheel', 440, 330)
  local hub = room.make('Wheel', fair, Engine.Rectangle)
  hub:At(210, 184, 0, 0)
  local wheel = hub.Object:Add(Zuz.Script.CircleGroup)
  for i, name in ipairs(wheel_toys) do
    local angle = (i - 1) * (360 // #wheel_toys) * math.pi / 180
    local slot = room.make('Slot', hub, Engine.Rectangle)
    slot.LocalPosition = Vector3(math.sin(-angle) * 98, math.cos(angle) * 98, 0)
    wheel.posGroup:Add(slot)
    wheel.objectList:Add(room.toy(fair, name, 0, 0, 90).Object)
  end
  for i, row in ipairs { { 'back', 'GoBack' }, { 'next', 'GodAhead' } } do
    local button = widgets:SignButton(fair, row[1], 80)
    button.Rectangle:At(430 + (i - 1) * 104, 86, 80, 86)
    button.Clicked:Add(function() wheel[row[2]](wheel) end)
  end
  local won = widgets:Label(fair, '', 28, Kit.Look.Ink, Engine.TextAlignment.MiddleCenter)
  won.Rectangle:At(400, 196, 244, 44)

  -- A picture that turns gray, one that steps forward, one that is revealed.
  local shelf = room.panel('Looks', 828, 208)
  local gray = Engine.Material 'sprite'
  gray:SetKeyword('GRAY_ON', true)
  gray.Values:Set('_Grayness', 1)
  gray.Queue, gray.Blending, gray.WritesDepth, gray.TestsDepth, gray.IsTwoSided = 3000, Engine.Blending.Alpha, false, false, true
  local function tap(name, x, done)
    local place = room.make('Place', shelf, Engine.Rectangle)
    place:At(x + 70, 104, 0, 0)
    local picture = room.toy(place, name, -70, -70, 140)
    picture.CatchesPointer = true
    local is_on = false
    Zuz.UI.EventTriggerListener.Get(picture.Object):add_onClick(function()
      is_on = not is_on
      world.Sounds:Play 'tap 1'
      done(picture, is_on)
    end)
    return picture
  end
  tap('fox', 40, function(picture, is_on)
    local look = picture.Object:Get(Zuz.UI.ImageGray) or picture.Object:Add(Zuz.UI.ImageGray)
    look.grayMaterial = gray
    look:SetEnable(is_on)
  end)
  local step
  local duck = tap('duck', 220, function(_, is_on)
    if is_on then step:Select() else step:UnSelect() end
  end)
  step = duck.Object:Add(Zuz.UI.ImageSelectAnimation)
  step.m_PosOffset, step.m_ScaleFactor, step.m_FadeDuration = Vector3(0, 16, 0), Vector3(1.2, 1.2, 1), 0.15
  local number = widgets:Label(shelf, '+50', 84, Engine.Color.White, Engine.TextAlignment.MiddleCenter)
  number.OutlineWidth, number.OutlineColor = 8, Engine.Color.Rgb(0x7A1E2E)
  number.Rectangle:At(460, 40, 190, 120)
  local blend = number.Object:Add(Zuz.UI.Gradient)
  blend.TopColor, blend.BottomColor = Engine.Color.Rgb(0xFFF27A), Engine.Color.Rgb(0xFF8A1E)

  return function(delta)
    for i = 1, #talents do shown[i] = shown[i] + (wanted[i] - shown[i]) * math.min(1, 9 * delta) end
    radar:EasyRadar(shown)
    local name = wheel_toys[wheel:GetCurIndex() + 1]
    won.Content = 'A ' .. name .. '!'
  end
end

return family
