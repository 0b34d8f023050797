-- Plays a fight: loads it, lets it run, and shows how it ended.

local fights, heroes = require 'battle.fights', require 'battle.heroes'
local looks, report, result = require 'battle.looks', require 'battle.report', require 'battle.result'
local signs, tales = require 'battle.signs', require 'battle.tales'

local words = require 'battle.words'

local battle = {}

local player_path = 'battle/player.prefab'
local speeds = { 1, 2, 3 }

local world, player, fight, left, ready, waiting
local chosen, paused, slowed, unseen
local sides, spared

-- Taps on what lies over the stage are not meant for the heroes below. One that ends in this frame belongs to the panel that it has closed.
local hears
local function hear_taps(on)
  local input = Zuz.Battle.BattleInput
  hears = on
  if on then world:Post(function() input.s_EnableInput = hears end) else input.s_EnableInput = false end
end

local function set_clock() world.Clock.Scale = paused and 0 or speeds[chosen] * slowed end

local game = {}

function game.share(name) return math.max(0, sides[name].health / sides[name].most) end

-- Two fingers may ask for the same.
function game.pause(on)
  if on == paused then return end
  -- A skill may be slowing all down just now, and goes on with it afterwards.
  if on then slowed = world.Clock.Scale / speeds[chosen] end
  paused = on
  hear_taps(not paused)
  signs.show_pause(paused, game)
  set_clock()
end

function game.faster()
  chosen = chosen % #speeds + 1
  set_clock()
  signs.show_speed(speeds[chosen])
end

-- Some fights end with something that nobody should miss: the first press leads there, the next one past it.
function game.skip()
  if not player then return end
  if not fight.stays or player.postlude:Contains(player:GetPlayingEpisode()) then return player:Stop() end
  slowed = 1
  set_clock()
  tales.skip_to_end()
  signs.add_skip(game.skip)
  player:SkipToPostlude()
end

local function count(actors)
  local sum = { health = 0, most = 0 }
  for _, actor in ipairs(actors) do sum.health, sum.most = sum.health + actor.health, sum.most + actor.max end
  return sum
end

local function side_of(id) return id <= 6 and 'ours' or 'theirs' end

local handlers = {}

function handlers.OnBattleHpChange(by, from, id)
  local name = side_of(id)
  sides[name].health = sides[name].health + by
  signs.show_side(name, game.share(name))
  looks.feel(player:GetRole(id, false), by)
end

function handlers.OnRoundBegin(number) signs.round(number) end

function handlers.OnBattleRoleLoaded(role)
  for _, actors in ipairs { fight.ours, fight.theirs } do
    for _, actor in ipairs(actors) do
      if actor[1] == role.id then looks.dress(role, heroes[actor[2]].rank) end
    end
  end
end

-- Some of what a fight needs may come over a line, and that may be lost: whoever has waited for long is offered a way back.
local function wait_for_all(on)
  if waiting then waiting:Destroy() end
  waiting = on and Kit.Widgets.Canvas(world, 'Battle on its way', 21).Object or nil
  if not on then return end
  local back = Kit.Widgets(world.Assets):SignButton(waiting.Transform, 'back', 68)
  back.Rectangle:At(20, 20, 68, 72)
  back.Transform.LocalScale = Vector3(0, 0, 1)
  Engine.TransformTweens.ScaleTo(back.Transform, 1, 0.25):Delay(3)
  back.Clicked:Add(game.leave)
end

function handlers.OnLoadingCompleted()
  wait_for_all(false)
  looks.arrange_places(player.hub)
  signs.build(game)
  if ready then ready() end
  player:Play()
  if unseen then game.pause(true) end
end

-- A pale veil lies over all who wait, and a dark one when somebody does something great.
local veils = { usual = { 0xBFA3DC, 0.42 }, great = { 0x2E2170, 0.75 } }

function handlers.OnRoundActionBind(director, timeline, action)
  if not action.isMain then return end
  looks.calm()
  if spared then
    player.lightTargetsSet:Remove(spared)
    player:GetRole(spared, false).node.card:ResetSortingLayer()
    spared = nil
  end
  local plane = player.Transform:Find('DimPlane').Object
  local color, opacity = table.unpack(veils[action:GetSkillProperty 'great' == 1 and 'great' or 'usual'])
  local shown = plane:Get(Engine.SpriteRenderer)
  shown.Color = Engine.Color.Rgb(color, shown.Color.A)
  local config = plane:Get(Zuz.Battle.DimPlaneConfig)
  config.initColor, config.maxAlpha = Engine.Color.Rgb(color, 0), opacity
end

-- Skills ask for what only scripts can do: "slow#0.3" lets all move at that pace.
function handlers.OnBattleLuaCallBack(wish)
  local pace = wish:match '^slow#([%d.]+)'
  if not pace then return end
  slowed = tonumber(pace)
  set_clock()
end

-- The long bar of a boss goes with him, and his name over it.
function handlers.OnRoleDeadInfo(id)
  if game.boss and side_of(id) == 'theirs' then signs.hide_boss() end
end

-- What is written beside a boss.
function handlers.OnRequireBubbleText() return fight.sign and words.of(fight.sign) end

-- Who alone is bright stands above the dark, until the next skill begins.
function handlers.OnBattleSuspend(id)
  local node, under = player:GetRole(id, false).node, player.hub.Transform:Find('Halt(Clone)'):Find 'Under'
  under.Position = node.Mask.Transform.Position
  under.Object:Get(Engine.MeshRenderer).Mesh = node.Mask:Get(Engine.MeshRenderer).Mesh
  node.card:SetupSortingLayerName 'HeroLayer1'
  node.card:MarkResetting(Zuz.Battle.CardResetting.SortingLayer)
  player.lightTargetsSet:Add(id)
  spared = id
end

-- Who was only summoned has nothing to load.
function handlers.OnWeaponPowerChange(value)
  if fight.weapon then signs.show_power(fight.weapon[2], tonumber(value:match '^%d+')) end
end

function handlers.OnBattleRolePropChanged(id, kind, number)
  local role = player:GetRole(id, false)
  if not role or not role.node then return end
  if kind == report.part_falls and role.node.card then looks.lose(role.node.card, report.parts[math.tointeger(number) or 0])
  elseif kind == report.has_level and role.Hud.level then role.Hud:UpdateLevel(math.tointeger(number)) end
end

-- Cards fly as pictures that are taken once: the next heroes on these places need their own.
local function forget_pictures()
  local pictures = player.hub and player.hub.Transform:Find 'Pictures'
  if pictures then pictures.Object:Get(Zuz.Battle.NodeSnapshotManager):Clear() end
end

-- As it was before the first blow.
local function rewind()
  sides = { ours = count(fight.ours), theirs = count(fight.theirs) }
  for _, actors in ipairs { fight.ours, fight.theirs } do
    for _, actor in ipairs(actors) do looks.stand_up(player:GetRole(actor[1], false)) end
  end
  looks.mend()
  report.rewind(player, fight)
end

local function repeat_it()
  if not player then return end
  rewind()
  player:Replay()
end

local function finish()
  paused, chosen, slowed = false, 1, 1
  set_clock()
  hear_taps(false)
  signs.close()
  player.hub.textManager:Clear()
  for _, source in pairs(player.hub.Object:GetAllBelow(Engine.SoundSource)) do source:Stop() end
  if fight.sign then player.hub.bubbleManager:SetStaticBubbleActive(player:GetRole(fight.theirs[1][1], false).node, false) end
  result.show(player, fight, battle.again, battle.close)
end

function handlers.OnBattleEvent(name)
  LogHelpBase.LogMessage(name)
  if name == 'BattleBegin' then tales.rewind()
  elseif fight.loops then world:Post(repeat_it)
  else finish() end
end

-- Nobody shall miss a fight because his window is out of sight.
local function hide(on)
  unseen = on
  if on and world:Find 'Battle signs' then game.pause(true) end
end

local function listen(on)
  for name, handler in pairs(handlers) do Zuz.Battle.BattleEvent[name] = on and handler or nil end
  Zuz.Script.MainLoop[on and 'RegisterApplicationPauseHandler' or 'UnRegisterApplicationPauseHandler'](hide)
  tales.listen(on)
end

-- The fight brings a song of its own.
local function sing(song)
  local music = world:Find 'Music'
  if not music then return end
  local source = music:Get(Engine.SoundSource)
  source.Sound = world.Assets:Get('songs/' .. (song or 'battle'))
  source:Play()
end

-- What battles need of the client, once.
local function prepare()
  local config = Zuz.Base.Config
  config.EnableDimEffect, config.EnableMoveAttackBehaviour, config.EnableCrazingBehaviour = true, true, true
  Zuz.Battle.BattleAudio.Initialize(world.Device.Mixer)
  looks.install()
  prepare = function() end
end

function battle.name_of(number) return words.of(fights[number].name) end

-- Plays one of the fights, or any other that is written like them.
function battle.open(wanted, on_left, on_ready)
  world, fight, left, ready = Engine.World.Current, fights[wanted] or type(wanted) == 'number' and fights[#fights] or wanted, on_left, on_ready
  chosen, paused, slowed, unseen, spared = 1, false, 1, false, nil
  hear_taps(true)
  sides = { ours = count(fight.ours), theirs = count(fight.theirs) }
  game.loops = fight.loops
  game.boss = (fight.theirs[1].lives or fight.theirs[1].meter) and words.of(heroes[fight.theirs[1][2]].name)
  prepare()
  listen(true)
  wait_for_all(true)
  sing(fight.song)
  local mine = waiting
  Zuz.Base.GameObjectPool.GetAsync(player_path, nil, function(made)
    -- An error below is told, and the call comes again without anything.
    if not made then return end
    if waiting ~= mine then return Zuz.Base.GameObjectPool.Release(made) end
    made:SetActive(true)
    player = made:Get(Zuz.Battle.BattlePlayer)
    player:SetMaskEnable(true)
    report.write(player, fight)
    player:Load()
  end)
end

-- The same fight once more.
function battle.again()
  if not result.close() then return end
  hear_taps(true)
  forget_pictures()
  rewind()
  signs.build(game)
  player:Replay()
end

-- The back key: a halt first, and home from the end.
function battle.back()
  if not player and not waiting then return false end
  if waiting or world:Find 'Battle result' then battle.close() elseif world:Find 'Battle signs' then game.pause(not paused) end
  return true
end

-- Tells whether there was anything to close: two fingers may ask for it at once.
function battle.close()
  if not player and not waiting then return false end
  hear_taps(true)
  listen(false)
  signs.close()
  result.close()
  wait_for_all(false)
  if player then
    -- Cards wait for the next fight as if nothing had happened to them.
    rewind()
    forget_pictures()
    player:ClearBattle()
    Zuz.Base.GameObjectPool.Release(player.Object)
    player = nil
  end
  world.Clock.Scale = 1
  sing 'home'
  if left then left() end
  return true
end

game.leave = battle.close

return battle
