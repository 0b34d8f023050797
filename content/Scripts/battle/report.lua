-- Turns what is written about a fight into the calls from which the player makes its episodes.

local heroes, states = require 'battle.heroes', require 'battle.states'
local signs, tales, words = require 'battle.signs', require 'battle.tales', require 'battle.words'

local report = {}

-- What the player only hands on about a hero: a part of his toy comes off, or he has another level. Parts are numbered as they are told.
report.part_falls, report.has_level, report.parts = 1, 2, {}

local full_energy, first_weapon = 100, 13
local layout_by_boss, no_boss = 1, -1

-- Words stand on the chest, one over the other: above it is the face.
local chest, line_height = -34, 34

-- Numbers stand over the heads. Over their back row is the edge of the screen with its signs, but on a hat there is still room.
local over_head, on_hat = 95, 48
local first_of_their_side, first_of_back_row = 7, 10

local function height_over(id, lower)
  if id >= first_of_back_row and id < first_weapon then return lower and chest or on_hat end
  return lower and on_hat or over_head
end

-- Whoever stands for the whole stage.
local anybody

-- A boss is so large that a number would stand on his face.
local boss_id, beside_boss = nil, 105

local function aside(id) return id == boss_id and beside_boss or 0 end

-- The line of the report that is being told, and for each hero the last one that had a number for him.
local now, numbers = 0, {}

-- Who is hit again at once still has the last number over him: the next one stands lower. The sign of a critical one needs the room above.
local function is_lower(id, is_crit)
  local last = numbers[id]
  if not last or last.line ~= now then
    last = { line = now, lower = last ~= nil and now - last.line == 1 and not last.lower }
    numbers[id] = last
  end
  last.lower = last.lower and not is_crit
  return last.lower
end

-- What our heroes say hangs over them: a number that comes with it stays on the card.
local function height_of(change, is_crit)
  local id, lower = change[1], is_lower(change[1], is_crit)
  return change.says and id < first_of_their_side and chest or height_over(id, lower)
end

-- Top, bottom and outline.
local colors = {
  hit = 'FFFFFF-FFE9C4-2E2145', crit = 'FFE97A-FF9A1F-7A1230', heal = 'D6FFE6-4FE3AE-0E5B49', shield = 'E3F1FF-8FC4FF-1B3F7A',
  good = 'E9FFD9-7BE08A-14573B', bad = 'FFD9D2-FF8A7A-7A1E2E', word = 'FFFFFF-E6DCF5-2E2145',
}

local state_numbers = {}
for number, row in ipairs(states) do state_numbers[row[1]] = number end

local function path(kind, name) return 'battle/' .. kind .. '/' .. name:lower():gsub('[^%l%d ]', '') end

local function react(player, id, name, segment)
  return player:AppendAction(id, 'battle/skills/' .. name .. '.playable', segment)
end

local function float(player, id, style, text, segment, delay, y, color)
  player:AppendFloatText(id, style, text, delay, aside(id), y, segment, colors[color])
end

-- What a whole side gets is written once, in its middle.
local many = 4

local function whose_states_are_told(changes)
  local told, groups = {}, {}
  for _, change in ipairs(changes) do
    if change.gains then
      local name = change.gains .. (change[1] <= 6 and ' ours' or ' theirs')
      groups[name] = groups[name] or {}
      table.insert(groups[name], change)
    end
  end
  for _, group in pairs(groups) do
    local middle = group[1]
    for _, change in ipairs(group) do
      told[change] = #group < many
      if change[1] % 3 == 2 and middle[1] % 3 ~= 2 then middle = change end
    end
    told[middle] = true
  end
  return told
end

local function number_of(state) return state_numbers[state] or error("states.lua has no '" .. state .. "'", 0) end

local function gain(player, id, name, segment, above, is_told)
  local number = number_of(name)
  local row = states[number]
  player:AppendAddBuff(id, number, 'state/' .. name, segment)
  player:AppendAddSustainedBuffFx(id, number, 1, 'battle/states/' .. name .. '.prefab', segment)
  if not is_told then return end
  float(player, id, 'buff', words.of(row[2]) .. '#' .. name, segment, 0.15 * above + 0.35, chest + line_height * above, row.good and 'good' or 'bad')
end

-- Who is hit several times by one skill gets one number that counts on, or nobody could read any.
local function sums_of(player, event)
  local blows, sums = {}, {}
  for hit = 4, #event do
    for _, change in ipairs(event[hit]) do
      local id = change[1]
      if (change[2] or 0) < 0 or change.blow then blows[id] = (blows[id] or 0) + 1 end
      if blows[id] == 2 and not sums[id] then sums[id] = { text = player:AppendMultiSegmentFloatText(), taken = 0 } end
    end
  end
  return sums
end

local function show_blow(player, change, taken, segment, sum)
  local id = change[1]
  if not sum then
    float(player, id, change.crit and 'crit' or 'hit', tostring(taken), segment, 0, height_of(change, change.crit), change.crit and 'crit' or 'hit')
    return
  end
  sum.taken, sum.crit, sum.last = sum.taken + taken, sum.crit or change.crit, segment
  local style, height = sum.crit and 'crit sum' or 'sum', height_of(change, sum.crit)
  player:AppendMultiSegmentFloatTextInfo(id, style, tostring(sum.taken), 0, aside(id), height, sum.text, segment, 'count')
end

-- What a blow takes, or a helper gives.
local function change_health(player, by, change, segment, sums)
  local id, health, shield = change[1], change[2] or 0, change.shield or 0
  local shown = change.blow and -change.blow or health
  player:AppendHud(id, health, change.energy or 0, shield, segment, by, shown)
  if health ~= 0 then player:AppendCountDamage(id, by, health, segment) end
  if health > 0 then
    float(player, id, 'heal', '+' .. health, segment, 0, height_of(change), 'heal')
    react(player, id, 'heal', segment)
  elseif health < 0 or (change.blow and shield < 0) then
    show_blow(player, change, shown, segment, sums and sums[id])
    if change.falls then react(player, id, 'fall', segment):SetSkillProperty('die', 1)
    else react(player, id, change.blocked and 'block' or change.crit and 'crit' or 'hit', segment) end
  elseif shield ~= 0 then
    float(player, id, shield > 0 and 'heal' or 'hit', (shield > 0 and '+' or '') .. shield, segment, 0, height_of(change), 'shield')
    react(player, id, shield > 0 and 'gain' or 'block', segment)
  end
end

-- Everything that one hit of a skill, or the turn of a round, does.
local function append_changes(player, by, changes, segment, sums)
  local told, spoken = {}, whose_states_are_told(changes or {})
  for _, change in ipairs(changes or {}) do
    local id = change[1]
    if change.rises then
      player:AppendReviveEpisode(by, { id }, segment)
      react(player, id, 'rise', segment)
    end
    if change.max then player:AppendModifyMaxHp(id, change.max, segment) end
    if change.sets then player:AppendModifyHp(id, change.sets, segment) end
    if change.level then player:AppendRolePropChange(id, segment, report.has_level, change.level, 0, 0) end
    change_health(player, by, change, segment, sums)
    if change.dodges then
      float(player, id, 'word', words.missed(), segment, 0, chest, 'word')
      react(player, id, 'dodge', segment)
    end
    if change.gains then
      gain(player, id, change.gains, segment, told[id] or 0, spoken[change])
      told[id] = (told[id] or 0) + 1
    end
    if change.loses then
      player:AppendRemoveBuff(id, number_of(change.loses), segment)
      player:AppendRemoveSustainedBuffFx(id, number_of(change.loses), 1, segment)
    end
    for _, part in ipairs(change.drops or {}) do
      report.parts[#report.parts + 1] = part
      player:AppendRolePropChange(id, segment, report.part_falls, #report.parts, 0, 0)
    end
    if change.says then player:AppendTalkingBubble(id, words.of(change.says), segment, 0) end
  end
end

-- Whom a hit is for: not the hero himself, unless there is nobody else.
local function targets_of(by, changes)
  local found, seen = {}, {}
  for _, change in ipairs(changes) do
    if change[1] ~= by and not seen[change[1]] then
      seen[change[1]] = true
      found[#found + 1] = change[1]
    end
  end
  return #found > 0 and found or { by }
end

local tellers = {}

function tellers.round(player, event, index)
  player:RoundStart(event[2], index)
  -- Time to read the banner.
  player:AppendBuffFx(anybody, 'battle/breath.prefab', 0)
  append_changes(player, 0, event[3], 0)
end

tellers['end'] = function(player, event, index)
  player:RoundEnd(index)
  append_changes(player, 0, event[3], 0)
end

function tellers.skill(player, event, index)
  local by, lit = event[2], {}
  local is_weapon = by >= first_weapon
  if not is_weapon then lit[1] = by end
  player:BeginSkill(by, path('skills', event[3]) .. '.playable', index)
  if (event.energy or 0) <= -full_energy then player.currentAction:SetSkillProperty('great', 1) end
  if event.says then player:AppendTalkingBubble(by, words.of(event.says), -1, 0) end
  local sums = sums_of(player, event)
  for hit = 4, #event do
    local targets = targets_of(by, event[hit])
    player:AppendSegmentTarget(targets)
    for _, id in ipairs(targets) do lit[#lit + 1] = id end
    append_changes(player, by, event[hit], hit - 4, sums)
  end
  -- The last blows may be for others: their places stay empty.
  for id, sum in pairs(sums) do
    if sum.last < #event - 4 then player:AppendMultiSegmentFloatTextInfo(id, '', '', 0, 0, 0, sum.text, #event - 4, nil) end
  end
  if event.energy and not is_weapon then player:AppendHud(by, 0, event.energy, 0, 0, by, 0) end
  if event.streak then player:AppendWinningStreak(by, 0, 'battle/streak.prefab', 0.6, 0, 0, math.max(#event - 4, 0)) end
  player:AppendDimEffect(by, lit, Zuz.Battle.EpisodeDim.Operation.Light, 0)
  player:EndSkill()
end

function tellers.pause(player, event, index)
  player:RoundEnd(index)
  player:AppendBuffFx(anybody, 'battle/breath.prefab', 0)
end

function tellers.power(player, event) player:WeaponPowerChange(event[2], 0, event[3], 0) end

function tellers.wait(player, event)
  tales.halt(words.of { event[3], event[4] })
  player:SetupSuspend(event[2], 'battle/wait.prefab')
end

-- Whether a finger has just come down on a hero.
local function is_touched(player, id)
  local input = player.World.Input
  if not input.WentDown then return false end
  local point = player.hub.battleCamera:ScreenToWorld(Vector3(input.Position.X, input.Position.Y, 1))
  local node = player.hub.actorManager:GetNodeAtPosition(Vector2(point.X, point.Y))
  return node ~= nil and node.role ~= nil and node.role.id == id
end

-- The finger that has picked somebody does not ask who he is when it goes up again, and turns no page of what is told next.
local function take_this_tap(player)
  local world, input = player.World, player.hub.input
  local function take() return true end
  local function wait()
    if world.Input.IsHeld then world:Post(wait) else input:DeregisterOnClickHandler(take) end
  end
  world:Post(function()
    input:RegisterOnClickHandler(take)
    wait()
  end)
end

function tellers.pick(player, event)
  tales.halt(words.of { event[3], event[4] })
  player:SetupSuspendNew(event[2], 'battle/wait.prefab', function()
    local is_picked = is_touched(player, event[2])
    if is_picked then take_this_tap(player) end
    return not is_picked
  end)
end

-- The numbers of the factions' signs.
local camps = { ['Tin Banner'] = 1, ['Lantern Crew'] = 2, ['Bramble Court'] = 3, ['The North'] = 4 }

-- What the bars show before the first blow. The fight itself may set them to something else.
local function set_bars(player, actor)
  player:SetActorHudData(actor[1], actor.health, actor.energy, actor.max, full_energy, actor.level, '', false, actor.lives or 1, actor.meter ~= nil)
end

function report.rewind(player, fight)
  for _, actors in ipairs { fight.ours, fight.theirs } do
    for _, actor in ipairs(actors) do set_bars(player, actor) end
  end
end

-- Everybody who takes part, and where.
local function register(player, actors)
  for _, actor in ipairs(actors) do
    local id, toy = actor[1], actor[2]
    local hero = heroes[toy] or error("heroes.lua has no '" .. toy .. "'", 0)
    player:RegisterActor(id, id - 1, 'battle/heroes/' .. toy .. '.prefab')
    set_bars(player, actor)
    local from = 0
    for _, to in ipairs(actor.meter or {}) do
      player:SetActorBossHpData(id, from, to)
      from = to
    end
    player:SetActorBubbleData(id, words.of(hero.name), hero.rank, words.of(hero.role), words.of(hero.faction), camps[hero.faction[1]], words.of(hero.says))
  end
end

function report.write(player, fight)
  local boss = no_boss
  boss_id, anybody = nil, fight.ours[1][1]
  for _, actor in ipairs(fight.theirs) do
    if actor.lives or actor.meter then boss, boss_id = layout_by_boss, actor[1] end
  end
  player:BattleBegin(boss, 0)
  player:InitializeRandom(fight.seed)
  player:SetBackground('battle/grounds/' .. fight.ground .. '.prefab')
  register(player, fight.ours)
  register(player, fight.theirs)
  if fight.weapon then player:RegisterWeapon(fight.weapon[1]) end
  for _, id in ipairs(fight.summoned or {}) do player:RegisterSummoned(id, false, true) end
  if not fight.loops then
    player:SetupContainer(function() signs.banner(words.of(fight.name), Kit.Tone.Marigold, 640, 560, 46, 0.45) end)
    player:SetupPrelude(boss == no_boss and 'battle/opening.playable' or 'battle/boss opening.playable')
    player:SetupPostlude 'battle/closing.playable'
  end

  local toys = {}
  for _, actors in ipairs { fight.ours, fight.theirs } do
    for _, actor in ipairs(actors) do toys[actor[1]] = actor[2] end
  end
  local function toy_of(id) return toys[id] or error('nobody in this fight has the number ' .. tostring(id), 0) end
  -- Gives the place of the next event.
  local function tell(list, index, show)
    local teller = tellers[list[index][1]]
    if not teller then return tales.take(list, index, toy_of, show) end
    teller(player, list[index], index)
    return index + 1
  end
  local function tell_all(part, show)
    local list = fight[part] or {}
    now = 1
    while list[now] do
      local is_told, answer = pcall(tell, list, now, show)
      if not is_told then error(("'%s' number %d of this fight: %s"):format(part, now, answer), 0) end
      now = answer
    end
  end

  report.parts, numbers = {}, {}
  tales.forget()
  tell_all('before', function(scene) player:SetupPreludeCutscene(scene) end)
  tell_all('events', function(scene) player:SetupCutscene(scene) end)
  tales.begin_end()
  tell_all('after', function(scene) player:SetupPostludeCutscene(scene) end)
end

return report
