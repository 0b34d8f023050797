-- What lies over a battle: its round, how both sides are, and the buttons.

local words = require 'battle.words'

local signs = {}

local canvas, widgets, world
local round, bars, speed, skip, weapon, sheet, boss

local function side(name, fill, x, share)
  local label = widgets:PictureLabel(canvas.Transform, name, 22)
  label.Rectangle:At(x, 26, 146, 28)
  local bar = widgets:Bar(canvas.Transform, fill, Vector2(146, 22))
  bar.Transform:At(x, 54, 146, 22)
  bar:Show(share)
  return bar
end

-- A strip of cloth that comes in, waits and leaves.
function signs.banner(text, tone, y, width, size, stay)
  local cloth = widgets:Cloth(canvas.Transform, text, size, tone)
  local place = cloth.Rectangle
  place:Pin(0.5, 0.5):Put(-700, 640 - y, width, size + 44)
  local slide = Engine.InterfaceTweens.SlideTo
  slide(place, Vector2(0, 640 - y), 0.22):Ease(Engine.Ease.CubicOut)
  slide(place, Vector2(700, 640 - y), 0.18):Delay(0.22 + stay):Ease(Engine.Ease.QuadIn):OnDone(function() cloth.Object:Destroy() end)
end

function signs.round(number)
  round.Content = words.round() .. ' ' .. number
  signs.banner(round.Content, Kit.Tone.Plum, 640, 340, 60, 0.55)
end

-- How much health a side has left.
function signs.show_side(name, share)
  if bars[name] then bars[name].Value = share end
end

function signs.hide_boss() boss.Object:SetActive(false) end

-- How far the weapon at the edge is loaded.
function signs.show_power(toy, power)
  if not canvas then return end
  if not weapon then
    local pill = widgets:Show(canvas.Transform, 'pill/dark', 'Weapon')
    pill.Rectangle:At(212, 1202, 300, 46)
    widgets:Show(pill.Transform, world.Assets:Get('portraits/' .. toy), 'Toy').Rectangle:At(-14, -16, 76, 76)
    weapon = widgets:Bar(pill.Transform, 'energy', Vector2(210, 22))
    weapon.Transform:At(72, 12, 210, 22)
    weapon:Show(0)
  end
  weapon.Value = power / 100
end

function signs.build(game)
  world = Engine.World.Current
  widgets = Kit.Widgets(world.Assets)
  canvas = Kit.Widgets.Canvas(world, 'Battle signs', 5)
  local top = canvas.Transform

  local pill = widgets:Show(top, 'pill/dark', 'Round')
  pill.Rectangle:At(24, 29, 152, 50)
  round = widgets:Label(pill.Transform, words.round() .. ' 1', 25, Engine.Color.White, Engine.TextAlignment.MiddleCenter)
  round.Rectangle:Fill()
  bars = {}
  if game.boss then
    boss = widgets:PictureLabel(top, game.boss, 25)
    boss.Alignment = Engine.TextAlignment.MiddleLeft
    boss.Rectangle:At(204, 14, 300, 34)
  else
    bars.ours = side(words.ours(), 'ours', 200, game.share 'ours')
    bars.theirs = side(words.theirs(), 'theirs', 414, game.share 'theirs')
    local versus = widgets:PictureLabel(top, 'vs', 28)
    versus.Color = Engine.Color.Rgb(0xFFB01F)
    versus.Rectangle:At(345, 44, 70, 40)
  end

  local pause = widgets:SignButton(top, 'pause', 68)
  pause.Rectangle:At(630, 21, 68, 72)
  pause.Clicked:Add(function() game.pause(true) end)
  if game.loops then return end
  speed = widgets:Button(top, 'x1', Kit.Tone.Cream, Vector2(130, 72), 28, 'fast')
  speed.Rectangle:At(24, 1188, 130, 72)
  speed.Clicked:Add(game.faster)
  signs.add_skip(game.skip)
end

-- A new one each time that it leads elsewhere: so a double tap counts once.
function signs.add_skip(on_skip)
  if skip then skip.Object:Destroy() end
  skip = widgets:Button(canvas.Transform, words.skip(), Kit.Tone.Cream, Vector2(130, 72), 28)
  skip.Rectangle:At(566, 1188, 130, 72)
  skip.Clicked:Add(on_skip)
end

-- A sheet over everything while the fight stands still.
function signs.show_pause(on, game)
  if sheet then sheet:Destroy() end
  sheet = nil
  if not on then return end
  local over = Kit.Widgets.Canvas(world, 'Pause', 8)
  sheet = over.Object
  local shade = world:Create('Shade', over.Transform, Engine.Image):Get(Engine.Image)
  shade.Color = Engine.Color.Rgb(0x2E2145, 0.55)
  shade.Rectangle:Fill()
  local panel = widgets:Panel(over.Transform)
  panel.Rectangle:At(140, 470, 440, 300)
  widgets:Cloth(panel.Transform, words.pause(), 34, Kit.Tone.Plum).Rectangle:At(60, -30, 320, 68)
  local go_on = widgets:Button(panel.Transform, words.go_on(), Kit.Tone.Marigold, Vector2(340, 90), 38, 'play')
  go_on.Rectangle:At(50, 70, 340, 90)
  go_on.Clicked:Add(function() game.pause(false) end)
  local leave = widgets:Button(panel.Transform, words.leave(), Kit.Tone.Cream, Vector2(340, 80), 32)
  leave.Rectangle:At(50, 184, 340, 80)
  leave.Clicked:Add(game.leave)
end

function signs.show_speed(factor) speed.Label.Content = 'x' .. factor end

function signs.close()
  signs.show_pause(false)
  if canvas then canvas.Object:Destroy() end
  canvas, skip, weapon = nil, nil, nil
end

return signs
