-- The end of a fight: all leap out of their cards, and one can go on or try again.

local words = require 'battle.words'

local result = {}

local front, lit_bars = 5, 4
-- Where they stand on the screen, how large, and when they leap.
local places = { { 150, 850, 1.4, 2 }, { 360, 890, 1.75, 1 }, { 570, 850, 1.4, 3 }, { 112, 530, 1.1, 5 }, { 360, 460, 1.1, 4 }, { 608, 530, 1.1, 6 } }
local root, canvas, world

local function at(x, y, z) return Vector3((x - 360) / 100, (640 - y) / 100, z) end

local function paint(name, layer, order, color)
  local shown = world:Create(name, root, Engine.SpriteRenderer):Get(Engine.SpriteRenderer)
  shown.SortingLayer, shown.Order, shown.Color = layer, order, color
  return shown
end

-- In front of everything that belongs to the stage.
local function bring_forward(place, kind, order)
  local part = place.Object:Get(kind)
  if part then part.SortingLayer, part.Order = front, order end
  for i = 0, place.ChildCount - 1 do bring_forward(place[i], kind, order) end
end

local function fade(shown, opacity, seconds) Engine.DrawingTweens.OpacityTo(shown, opacity, seconds) end

-- Dyes the whole stage, with rays that turn slowly.
local function set_stage(white, has_won)
  local veil = paint('Veil', lit_bars, 30000, Engine.Color.Rgb(has_won and 0x5B35A8 or 0x2E2170, 0))
  veil.Sprite, veil.Transform.LocalPosition = white, Vector3(0, 0, -9)
  fade(veil, 0.82, 0.25)
  if not has_won then return end
  -- Whoever has won at night celebrates in daylight, too.
  root.Object:Add(Engine.SceneLight)
  local rays = paint('Rays', front, -9, Engine.Color.Rgb(0xC9A2FF, 0.55))
  rays.Sprite, rays.Transform.LocalPosition = world.Assets:Get 'skin/effect/rays', at(360, 560, -3)
  rays.Transform.LocalScale = Vector3(0.5, 0.5, 1)
  Engine.TransformTweens.ScaleTo(rays.Transform, 8.5, 0.5)
  Engine.TransformTweens.SpinBy(rays.Transform, Vector3(0, 0, 90), 12):Ease(Engine.Ease.Linear)
end

local function add_hero(actor, node, has_won, number, count)
  -- A small team stands side by side.
  local place = count < #places and { 360 + (number - (count + 1) / 2) * 250, 850, 1.5, number } or places[actor[1]]
  local x, y, size, turn = table.unpack(place)
  local hero = world:Instantiate(world.Assets:Get('close/' .. actor[2]), root)
  bring_forward(hero.Transform, Engine.MeshRenderer, 0)
  hero:Feel(has_won and Engine.Mood.Grin or Engine.Mood.Sad)
  local motion = hero:Add(Engine.ClipPlayer)
  motion:Play(world.Assets:Get('motions/' .. (has_won and 'cheer' or 'sad')))
  motion.Time = actor[1] * 0.13
  hero.Transform.LocalPosition = node.Transform.Position + Vector3(0, -1.05, -4)
  hero.Transform.LocalEuler = Vector3(-6, 180 + (360 - x) * 0.06, 0)
  hero.Transform.LocalScale = Vector3(1.01, 1.01, 1.01)
  if node.card then node.card.Object:SetActive(false) end
  Engine.TransformTweens.JumpTo(hero.Transform, at(x, y, turn == 1 and -9 or actor[1] <= 3 and -7 or -5), 1.2, 0.4):Delay(turn * 0.05)
  Engine.TransformTweens.ScaleTo(hero.Transform, size, 0.4):Delay(turn * 0.05)
end

local function add_star(i)
  local star = world:Instantiate(world.Assets:Get 'toys/star', root)
  bring_forward(star.Transform, Engine.MeshRenderer, 1)
  star.Transform.LocalPosition = at(i * 180, i == 2 and 170 or 230, -9)
  star.Transform.LocalEuler = Vector3(0, 180, (i - 2) * 14)
  star.Transform.LocalScale = Vector3(0, 0, 0)
  local delay = 0.6 + i * 0.15
  Engine.TransformTweens.ScaleTo(star.Transform, i == 2 and 1.5 or 1.15, 0.3):Ease(Engine.Ease.BackOut):Delay(delay):OnDone(function()
    for name, place in pairs { stars = star.Transform.LocalPosition, confetti = at(i * 270 - 180, 420, -9) } do
      bring_forward(world.Effects:Play(name, place, 0.9, root).Transform, Engine.Emitter, 3)
    end
  end)
end

local function pop(part, delay)
  part.Transform.LocalScale = Vector3(0, 0, 0)
  Engine.TransformTweens.ScaleTo(part.Transform, 1, 0.25):Delay(delay):Ease(Engine.Ease.BackOut)
end

local function add_signs(has_won, again, done)
  local widgets = Kit.Widgets(world.Assets)
  canvas = Kit.Widgets.Canvas(world, 'Battle result', 6)
  local cloth = widgets:Cloth(canvas.Transform, has_won and words.victory() or words.defeat(), 64, has_won and Kit.Tone.Player or Kit.Tone.Plum)
  cloth.Rectangle:Pin(0.5, 0.5):Put(0, -315, 470, 98)
  pop(cloth, 0.3)
  local go_on = widgets:Button(canvas.Transform, words.done(), Kit.Tone.Marigold, Vector2(340, 100), 44, 'play')
  go_on.Rectangle:At(130, 1072, 340, 100)
  go_on.Clicked:Add(done)
  local retry = widgets:SignButton(canvas.Transform, 'retry', 84)
  retry.Rectangle:At(506, 1080, 84, 84)
  retry.Clicked:Add(again)
  pop(go_on, 0.9)
  pop(retry, 0.9)
end

-- Again and done are called by the buttons.
function result.show(player, fight, again, done)
  if canvas then return end
  world = Engine.World.Current
  root = world:Create('Result').Transform
  set_stage(player.Transform:Find('DimPlane').Object:Get(Engine.SpriteRenderer).Sprite, fight.won)
  for number, actor in ipairs(fight.ours) do
    local role = player:GetRole(actor[1], false)
    if role and role.node then add_hero(actor, role.node, fight.won, number, #fight.ours) end
  end
  if fight.won then
    for i = 1, 3 do add_star(i) end
  end
  root.Object:Add(Engine.SoundSource):PlayOnce(world.Sounds:Find(fight.won and 'win long' or 'loss short'))
  add_signs(fight.won, again, done)
end

-- Tells whether it was open.
function result.close()
  local was_open = canvas ~= nil
  -- At once, so that the stage has its own light back before it goes.
  if root then root.Object:DestroyNow() end
  if canvas then canvas.Object:Destroy() end
  root, canvas = nil, nil
  return was_open
end

return result
