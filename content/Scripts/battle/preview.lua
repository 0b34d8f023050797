-- Shows one skill again and again, with a way to the next one.

local battle, skills, words = require 'battle', require 'battle.skills', require 'battle.words'

local preview = {}

local friends = { 'old kettle', 'rondel', 'tocktock', 'petronel', 'velda', 'cogwyn' }
local foes = { 'captain gloam', 'pumpernell', 'rattlebones', 'lunetta', 'tiptoe', 'madame orbel' }
local weapon, second_place = 13, 2
local canvas, shown, leave

local function actor(id, toy) return { id, toy, level = 30, health = 3600, max = 5000, energy = 100 } end

local function fight_of(skill)
  local hero, name, hits = skill[1], skill[2], skill[3]
  local fight = { name = name, ground = 'arena', seed = 1, loops = true, won = true, ours = {}, theirs = {}, events = {} }
  local by = hero == 'cannon' and weapon or second_place
  if by == weapon then fight.weapon = { weapon, hero, power = 100 } end
  for id = 1, 6 do
    fight.ours[id] = actor(id, id == by and hero or friends[id] == hero and 'drumlin' or friends[id])
    fight.theirs[id] = actor(id + 6, foes[id] == hero and 'fizzlebeard' or foes[id])
  end
  fight.events[1] = { 'skill', by, name[1], energy = skill.great and -100 or nil, table.unpack(hits) }
  fight.events[2] = { 'pause' }
  return fight
end

local function step(by)
  return function()
    local after = leave
    leave = nil
    if battle.close() then preview.open((shown - 1 + by) % #skills + 1, after) else leave = after end
  end
end

local function add_signs()
  local world = Engine.World.Current
  local widgets = Kit.Widgets(world.Assets)
  canvas = Kit.Widgets.Canvas(world, 'Skill', 7)
  widgets:Cloth(canvas.Transform, words.of(skills[shown][2]), 27, skills[shown].great and Kit.Tone.Marigold or Kit.Tone.Plum).Rectangle:At(170, 1196, 380, 56)
  for sign, place in pairs { back = 24, play = 628 } do
    local button = widgets:SignButton(canvas.Transform, sign, 68)
    button.Rectangle:At(place, 1188, 68, 72)
    button.Clicked:Add(step(sign == 'back' and -1 or 1))
  end
end

function preview.open(number, on_left)
  shown, leave = (number - 1) % #skills + 1, on_left
  battle.open(fight_of(skills[shown]), function()
    if canvas then canvas.Object:Destroy() end
    canvas = nil
    if leave then leave() end
  end, add_signs)
end

return preview
