-- One button of each kind, and what it is good for.

local family = { title = 'Buttons', icon = 'tap' }

local tones = { 'marigold', 'plum', 'player', 'good', 'enemy' }

-- A painted button with one of the client's classes on it.
local function control(room, parent, kind, text, tone, x, y, width)
  local ground = room.widgets:Show(parent, 'button/' .. tone, text)
  ground.CatchesPointer = true
  ground.Rectangle:At(x, y, width, 76)
  local made = ground.Object:Add(kind)
  local sprites = Engine.StateSprites()
  sprites.Pressed = room.widgets:Picture('button/' .. tone .. '-pressed')
  made.Transition, made.Sprites = Engine.Transition.Sprite, sprites
  local label = room.widgets:Label(ground.Transform, text, 27, Kit.Tone[tone:sub(1, 1):upper() .. tone:sub(2)])
  label.Rectangle:Fill(8, 10, 8, 2)
  return made, label
end

function family.build(room)
  local world, widgets = room.world, room.widgets
  local sounds = world.Sounds

  -- Held down, it blows a balloon up.
  local pump = room.panel('Press and hold', 26, 300)
  local balloon = room.toy(pump, 'party balloon', 400, 14, 250)
  local size, is_held = 0.5, false
  local press = control(room, pump, Zuz.UI.PressButton, 'Blow', 'marigold', 36, 60, 240)
  press.onPress:Add(function() is_held = true end)
  press.onExit:Add(function() is_held = false end)
  local note = room.note(pump, 'It hears the press and the release. Careful with the balloon.', 36, 160, 340)

  -- One click or two.
  local pond = room.panel('Once or twice', 384, 200)
  local frog = room.toy(pond, 'frog', 470, 30, 140)
  local twice = control(room, pond, Zuz.UI.DoubleClickButton, 'Click', 'player', 36, 52, 240)
  local heard = room.note(pond, 'One click hops, two leap.', 36, 144, 420)
  local function hop(height, text)
    heard.Content = text
    sounds:Play 'pop 2'
    Engine.TransformTweens.JumpTo(frog.Transform, frog.Transform.Position, height, 0.5)
  end
  twice.onClick:Add(function() hop(24, 'That was one.') end)
  twice.onDoubleClick:Add(function() hop(70, 'That was two!') end)

  -- Two that keep their state.
  local shelf = room.panel('Chosen or not', 642, 150)
  for i = 1, 3 do
    local star = widgets:Show(shelf, 'check/off', 'Star')
    star.CatchesPointer, star.TouchReach = true, 12
    star.Rectangle:At(40 + (i - 1) * 84, 52, 62, 62)
    local choice = star.Object:Add(Zuz.UI.SelectButton)
    choice.selectedSprite, choice.unSelectedSprite = widgets:Picture 'check/on', widgets:Picture 'check/off'
    choice.onSelect:Add(function()
      sounds:Play 'switch on'
      room.cheer(star.Transform)
    end)
    choice.onUnSelect:Add(function() sounds:Play 'switch off' end)
  end
  local color = 1
  local state, label = control(room, shelf, Zuz.UI.StateButton, 'Next colour', 'plum', 400, 46, 236)
  state.pressedSize = 0.92
  state.onClick:Add(function()
    color = color % #tones + 1
    state.Object:Get(Engine.Image).Sprite = widgets:Picture('button/' .. tones[color])
    sounds:Play 'tap 1'
  end)

  -- A switch that asks before it changes.
  local lamp = room.panel('Ask first', 850, 186)
  local lantern = room.toy(lamp, 'lantern', 500, 24, 130)
  local track = widgets:Show(lamp, 'toggle/off', 'Switch')
  track.CatchesPointer, track.TouchReach = true, 14
  track.Rectangle:At(40, 66, 84, 44)
  local on = widgets:Show(track.Transform, 'toggle/on', 'On')
  on.Rectangle:Fill()
  local knob = widgets:Show(track.Transform, 'toggle/knob', 'Knob')
  knob.Rectangle:Put(-21, -1, 38, 42)
  local switch = track.Object:Add(Zuz.UI.PreHeatToggle)
  switch.Transition = Engine.Transition.None
  switch.graphic, switch.switchImage, switch.offset = on, knob, Vector3(43, 0, 0)
  switch:PlayEffect(true)
  local question = room.note(lamp, 'The light is off.', 150, 72, 320, 24)
  local yes = control(room, lamp, Zuz.UI.ClickButton, 'Yes', 'good', 330, 58, 120)
  yes.Object:SetActive(false)
  lantern.Opacity = 0.35
  local wanted
  switch.onValueWillChanged:Add(function(value)
    wanted = value
    question.Content = value and 'Light it?' or 'Put it out?'
    yes.Object:SetActive(true)
  end)
  yes.onClick:Add(function()
    switch.isOn = wanted
    lantern.Opacity = wanted and 1 or 0.35
    question.Content = wanted and 'The light is on.' or 'The light is off.'
    sounds:Play(wanted and 'switch on' or 'switch off')
    yes.Object:SetActive(false)
  end)

  return function(delta)
    if is_held then size = size + delta * 0.45 elseif size > 0.5 then size = math.max(0.5, size - delta * 0.25) end
    balloon.Transform.LocalScale = Vector3(size, size, 1)
    if size < 1.15 then return end
    size, is_held = 0.2, false
    note.Content = 'Pop! Here is another one.'
    sounds:Play 'balloon pop'
  end
end

return family
