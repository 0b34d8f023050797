-- A skill without a battle: two heroes on an empty stage, one who does it and one to whom it is done. He can also do two things at once.

local family = { title = 'Skill desk', icon = 'swords', is_outdoors = true }

local skills = { 'bonk', 'spring glove', 'cold nose', 'handbag shot', 'moonbeam', 'toadstool lift', 'finders keepers' }

function family.build(room)
  local world, widgets = room.world, room.widgets
  local function get(path) return world.Assets:Get('battle/' .. path) end
  -- Battles have switches of their own, which they set once.
  local config = Zuz.Base.Config
  local cracks, lunges = config.EnableCrazingBehaviour, config.EnableMoveAttackBehaviour
  config.EnableCrazingBehaviour = true

  local stage = world:Instantiate(get 'stages/a_F3B3_F3B3_x.prefab')
  local hub = stage:Get(Zuz.Battle.BattleComponentHub)
  hub.battleCamera.Clearing, hub.battleCamera.Background = Engine.Clearing.Color, room.camera.Background
  room.camera.Object:SetActive(false)
  local desk = world:Instantiate(get 'player.prefab')
  local player = desk:Get(Zuz.Battle.BattlePlayer)
  player.hub, hub.player = hub, player
  local helper = desk:Add(Zuz.Battle.SkillEditHelper)
  helper.attackerPos, helper.defenderPos = 1, 7
  helper.attacker, helper.defender = get 'heroes/petronel.prefab', get 'heroes/pumpernell.prefab'

  local panel = widgets:Panel(room.page, Kit.Tone.Night).Rectangle
  panel:At(0, 812, 672, 224)
  local name = widgets:Label(panel, '', 30, Engine.Color.White, Engine.TextAlignment.MiddleCenter)
  name.Rectangle:At(150, 20, 372, 84)
  -- For several skills at once a hero needs as many timeline players; the group makes them as they are wanted, and takes them back.
  local hands = room.make('Hands', stage.Transform, Engine.TimelinePlayer)
  hands.PlaysOnCreate = false
  local group = Zuz.Battle.EpisodeDirectorGroup(hands.Object)
  local shown = 1
  local function play(by)
    shown = (shown - 1 + by) % #skills + 1
    name.Content = skills[shown]
    group:Clear()
    helper.director:Stop()
    helper.director.Timeline = get('skills/' .. skills[shown] .. '.playable')
    helper:Bind()
    helper.director:Play()
  end

  local function play_both()
    if group:IsPlayingEpisode() then return end
    helper.director:Stop()
    local usual, action = helper.director, helper.action
    for i = 0, 1 do
      local deed = Zuz.Battle.EpisodeAction()
      deed.caster, deed.role, deed.targets = action.caster, action.role, action.targets
      deed.skill = get('skills/' .. skills[(shown - 1 + i) % #skills + 1] .. '.playable')
      group:Play(deed, Zuz.Battle.SkillType.Unknown, function(director)
        helper.director, helper.action = director, deed
        helper:Bind()
      end)
    end
    helper.director, helper.action = usual, action
  end
  local both = widgets:Button(panel, 'With the next one', Kit.Tone.Marigold, Vector2(372, 84), 30)
  both.Rectangle:At(150, 120, 372, 84)
  both.Clicked:Add(play_both)
  for i, row in ipairs { { 'back', -1, 36 }, { 'play', 1, 552 } } do
    local button = widgets:SignButton(panel, row[1], 84)
    button.Object.Name = i == 1 and 'Last skill' or 'Next skill'
    button.Rectangle:At(row[3], 20, 84, 88)
    button.Clicked:Add(function() play(row[2]) end)
  end

  -- The stage must have started before anybody can be put on it.
  local frames = 0
  room.leave = function()
    group:Clear()
    desk:DestroyNow()
    stage:DestroyNow()
    room.camera.Object:SetActive(true)
    config.EnableCrazingBehaviour, config.EnableMoveAttackBehaviour = cracks, lunges
  end
  return function()
    frames = frames + 1
    group:LateUpdate()
    if frames ~= 2 then return end
    helper:Load()
    hub:IniatilaizeAfterLoad()
    play(0)
  end
end

return family
