-- A hero outside of his battles: he sways in his card, comes in, blushes, and fades.

local family = { title = 'Card', icon = 'helmet', is_outdoors = true }

-- The figure alone is cut by the window, not the frame round it.
local figure_layer = 1 << 21
-- And what each can do alone.
local heroes = {
  { 'rondel', 'closed for lunch' }, { 'lunetta', 'moonbeam' }, { 'fizzlebeard', 'my lovely beard' }, { 'oakram', 'now i am angry' },
  { 'fenna', 'two for one' },
}

function family.build(room)
  local world, widgets = room.world, room.widgets
  room.camera.IsFlat, room.camera.HalfHeight = true, 6.4
  -- Nobody stands anywhere, so nothing throws a shadow.
  local light = world.Drawing.Surroundings
  local shadows = light.ShadowStrength
  light.ShadowStrength = 0
  local stand, actor, assistant
  local number = 0

  local function let_go()
    if not actor then return end
    stand:DettachActor()
    actor:Get(Zuz.Battle.Card):Clear()
    actor:DestroyNow()
    actor = nil
  end

  -- Also after a change of what is to be seen: masks and layers count from the moment in which somebody takes his place.
  local function place(made)
    actor = made
    made:SetActive(true)
    stand:AttachActor(made)
    stand.Transform:Find('Fader').Object:Get(AniAlpha).card = stand.card
    stand.Object:Get(Engine.TimelinePlayer):SetReference('card', made)
    stand:AttackTrigger(true)
  end

  local function make(path) return world:Instantiate(world.Assets:Get('battle/' .. path .. '.prefab')) end

  local function next_hero()
    number = number % #heroes + 1
    let_go()
    place(make('heroes/' .. heroes[number][1]))
  end

  local panel = widgets:Panel(room.page, Kit.Tone.Night).Rectangle
  panel:At(0, 770, 672, 266)
  local is_bare, ground = false, 0
  local acts = {
    { 'Next hero', next_hero },
    { 'Blush', function()
      stand.Object:Get(Engine.TimelinePlayer):Play()
      world.Sounds:Play 'giggle'
    end },
    { 'Vanish', function() stand.Transform:Find('Fader').Object:Get(Engine.ClipPlayer):Play() end },
    { 'Frame', function()
      is_bare = not is_bare
      stand:SetBackgroudActive(not is_bare)
      if not is_bare then stand.maskedLayer = figure_layer end
      if actor then place(actor) end
    end },
    { 'Light', function()
      stand:SetBackgroundActive(-1)
      ground = (ground + 1) % 4
      if ground > 0 then stand:SetBackgroundActive(ground - 1) end
    end },
    { 'Skill', function()
      if assistant:IsPlaying() then return end
      assistant:Play(world.Assets:Get('battle/skills/' .. heroes[number][2] .. '.playable'))
    end },
  }
  for i, act in ipairs(acts) do
    local button = widgets:Button(panel, act[1], i == 1 and Kit.Tone.Marigold or Kit.Tone.Cream, Vector2(190, 84), 28)
    button.Rectangle:At(34 + (i - 1) % 3 * 206, 40 + (i - 1) // 3 * 106, 190, 84)
    button.Clicked:Add(act[2])
  end

  stand = make('portrait'):Get(Zuz.Battle.UIActorNode)
  stand.Transform.Position, stand.maskedLayer = Vector3(0, 1.3, 0), figure_layer
  next_hero()

  -- Plays skills without a battle; what needs targets stays out.
  assistant = room.make('Assistant', stand.Transform, UIAssistant, Engine.TimelinePlayer, Engine.SoundSource)
  assistant.director, assistant.audioSource = assistant.Object:Get(Engine.TimelinePlayer), assistant.Object:Get(Engine.SoundSource)
  assistant.node = stand

  room.leave = function()
    let_go()
    stand.Object:DestroyNow()
    room.camera.IsFlat, light.ShadowStrength = false, shadows
  end
end

return family
