-- What a card looks like beyond its picture: the frame of its side, and who has fallen.

local looks = {}

local fallen_color, fallen_turn, fallen_size = Engine.Color.Rgb(0x9C93B4), -7, 0.93
local first_of_theirs = 6

local function picture(name) return Engine.World.Current.Assets:Get('skin/' .. name) end

local function frame_of(card) return card.Transform:Find('Frame').Object:Get(Engine.SpriteRenderer) end

-- A white cross with a dark rim, in front of the card.
local function cross_of(card, make)
  local found = card.Transform:Find 'Cross'
  if found or not make then return found end
  local cross = card.World:Create('Cross', card.Transform).Transform
  for order, look in ipairs { { 'icon-outline/cross', 0x2E2145, 2.25 }, { 'icon/cross', 0xFFFFFF, 2 } } do
    local part = card.World:Create('Part', cross, Engine.SpriteRenderer):Get(Engine.SpriteRenderer)
    part.Sprite, part.Color = picture(look[1]), Engine.Color.Rgb(look[2])
    part.SortingLayer, part.Order = 1, order
    part.Transform.LocalScale = Vector3(look[3], look[3], 1)
  end
  cross.LocalPosition = Vector3(0, 0, -9)
  return cross
end

local ranks, grounds, sizes = {}, {}, {}
local lost = {}

-- Cards come out of a pool, whatever they were before.
function looks.dress(role, rank)
  local card = role.roleGO
  if not card then return end
  local side = role.position < first_of_theirs and 'player' or 'enemy'
  ranks[role.id] = 'card/' .. side .. '-' .. rank
  frame_of(card).Sprite = picture(ranks[role.id])
end

local function stand_up(node)
  local card = node.card
  local id = node.role.id
  -- He may be falling just now.
  Engine.Tweens.KillTweens(card.Transform)
  card:SetGrayness(0)
  frame_of(card.Object).Sprite = picture(ranks[id])
  local ground = card.Transform:Find('ground').Object:Get(Engine.SpriteRenderer)
  if grounds[id] then ground.Color = grounds[id] end
  card.Transform.LocalEuler = Vector3(0, 0, 0)
  -- Each card is fitted to its place: that of a boss is twice as large.
  if sizes[id] then card.Transform.LocalScale = sizes[id] end
  sizes[id] = nil
  local cross = cross_of(card.Object)
  if cross then cross.Object:SetActive(false) end
end

local function fall(node)
  local card = node.card
  local id = node.role.id
  card:MarkResetting(Zuz.Battle.CardResetting.Grayness)
  card:SetGrayness(1)
  frame_of(card.Object).Sprite = picture 'card/fallen'
  local ground = card.Transform:Find('ground').Object:Get(Engine.SpriteRenderer)
  grounds[id] = grounds[id] or ground.Color
  ground.Color = fallen_color
  Engine.TransformTweens.LocalTurnTo(card.Transform, Vector3(0, 0, fallen_turn), 0.35):Ease(Engine.Ease.BackOut)
  sizes[id] = sizes[id] or card.Transform.LocalScale
  Engine.TransformTweens.ScaleTo(card.Transform, sizes[id] * fallen_size, 0.35):Ease(Engine.Ease.BackOut)
  local cross = cross_of(card.Object, true)
  cross.Object:SetActive(true)
  cross.LocalScale = Vector3(2.4, 2.4, 1)
  Engine.TransformTweens.ScaleTo(cross, 1, 0.22):Ease(Engine.Ease.BackOut)
end

-- A part of the toy flies off.
function looks.lose(card, name)
  local part = card.Transform:FindDeep(name)
  if not part then return end
  local world = card.World
  local played = world.Effects:Play('pieces', part.Position + Vector3(0, 0, -8), 0.8, nil, Engine.Color.Rgb(0xD8F4FF))
  if played then played.SortingLayer = 5 end
  part.Object:SetActive(false)
  lost[#lost + 1] = part.Object
end

-- A fallen hero stays where he was, without his colours.
function looks.install()
  patch(Zuz.Battle.BattleActorNode, 'NotifyDead', function(node) if node.card then fall(node) end end)
  patch(Zuz.Battle.BattleActorNode, 'NotifyRevive', function(node)
    if not node.card then return end
    stand_up(node)
    -- His bars faded as he fell, and the glow of full energy went out.
    node.Hud:SetAlpha(1)
    node.Hud:AnimateMp(0)
  end)
end

-- Faces show what has just happened, until somebody else has his turn.
local moved = {}

function looks.feel(role, by)
  if not role or not role.roleGO then return end
  role.roleGO:Feel(by < 0 and Engine.Mood.Surprised or Engine.Mood.Smile)
  moved[#moved + 1] = role.roleGO
end

function looks.calm()
  for _, card in ipairs(moved) do card:Feel(Engine.Mood.Usual) end
  moved = {}
end

-- Nobody needs to see how many more there could be.
-- Only below cards, which have moved with the shape of the screen.
function looks.arrange_places(hub)
  local nodes = hub.actorManager.nodeList
  for i = 0, #nodes - 1 do
    if nodes[i] then
      local place = hub.Transform:Find('Place ' .. i)
      place.Object:SetActive(nodes[i].card ~= nil)
      place.LocalPosition = nodes[i].Transform.LocalPosition
    end
  end
end

function looks.mend()
  looks.calm()
  grounds, sizes = {}, {}
  for _, part in ipairs(lost) do part:SetActive(true) end
  lost = {}
end

function looks.stand_up(role)
  if not role or not role.node or not role.node.card then return end
  role.node.card.Object:SetActive(true)
  stand_up(role.node)
end

return looks
