-- Catch: five caught win, three on the ground lose. The catcher and each thing that falls have a table of their own, which hears of
-- their frames and touches; the game decides what falls when, and counts.

local find = Kesh.MiniGameBase.GameObjectComs.RegisterCom
local Move, Paint = Engine.TransformTweens, Engine.InterfaceTweens

local wanted, hearts = 5, 3
local ground = -5.1
local wind = 3.4                 -- how soon it turns
local patience = 2               -- how long all waits for the first touch
local edge = 3.5                 -- how far she runs to either side

-- How things fall in each level.
--   pause   between two of them
--   ripen   how long one sees a thing before it falls
--   pull    how fast its fall becomes faster
--   glide   instead: a steady fall, swaying so far to both sides
--   flight  instead: thrown, so long until it is down again
--   second  another one follows so soon after every second one
--   bombs   how likely one follows something good
--   juice   what they leave on the ground
--   order   only what comes next in the row is wanted
--   hops    off the ground once, or off her, and comes down elsewhere
--   weight  how much of her speed each one in the basket takes
local levels = {
  { pause = 1.9, ripen = 0.9, pull = 2.3, juice = Engine.Color(1, 0.45, 0.35, 1) },
  { pause = 1.9, ripen = 0.55, pull = 4.2, second = 0.68, juice = Engine.Color(1, 0.8, 0.3, 1) },
  { pause = 1.5, ripen = 0.4, glide = 1.7, speed = 3 },
  { pause = 1.8, ripen = 0.3, flight = 2.1, pull = 5 },
  { pause = 1.05, ripen = 0.45, pull = 7, second = 0.4, bombs = 0.64 },
  { pause = 1.25, ripen = 0.35, flight = 1.9, pull = 5, bombs = 0.47 },
  { pause = 1.7, ripen = 0.4, pull = 9, hops = 1.7 },
  { pause = 1.15, ripen = 0.5, pull = 3.4, order = true },
  { pause = 1.45, ripen = 0.45, pull = 4.6, weight = 0.185 },
  { pause = 1, ripen = 0.35, flight = 2, pull = 5, bombs = 0.25, order = true },
}

local game = {}

local function children(root, name)
  local place, i = root.Transform:Find(name), -1
  return function()
    i = i + 1
    return i < place.ChildCount and place[i] or nil
  end
end

---------------------------------------------------------------- what falls

local Thing = {}
Thing.__index = Thing

function Thing:Update()
  local clock = game.world.Clock
  self.age = self.age + clock.Delta
  local time = self.age - game.rules.ripen
  if time < 0 then
    -- Ready to fall: it grows, and trembles.
    local ripe = 1 + time / game.rules.ripen
    self.toy.LocalScale = Vector3(0.3 + 0.7 * ripe, 0.3 + 0.7 * ripe, 1)
    self.toy.LocalEuler = Vector3(0, 0, math.sin(self.age * 38) * 9 * ripe)
    return
  end

  if not self.falls then self:let_go() end
  local from, rules = self.from, game.rules
  local x, y = from.X + self.aside * time, from.Y + self.up * time - self.pull * time * time / 2
  if rules.glide then
    x = x + math.sin(time * wind) * rules.glide * self.way
    self.toy.LocalEuler = Vector3(0, 0, math.cos(time * wind) * 14 * self.way)
  else
    self.toy.LocalEuler = Vector3(0, 0, time * self.spin)
  end
  self.place.Position = Vector3(x, y, 0)
  self:cast_shadow(self.target or x, y)
  if y >= ground + 0.25 then return end
  if rules.hops and not self.has_hopped then self:hop() else self:land() end
end

-- It is not lost yet.
function Thing:hop()
  self.has_hopped, self.from, self.age, self.pull = true, self.place.Position, game.rules.ripen, 9
  game:aim(self, game.rules.hops, ground + 0.25)
  game.world.Sounds:Play 'boing'
  game.world.Effects:Play('dust', self.from, 0.6)
  Move.PunchScale(self.toy, Vector3(0.35, -0.35, 0), 0.4)
end

function Thing:let_go()
  self.falls = true
  self.toy.LocalScale = Vector3(1, 1, 1)
  game.world.Sounds:Play(game.rules.flight and 'throw' or 'pop 1', 0.5)
end

-- Where it will come down.
function Thing:cast_shadow(x, y)
  local near = math.max(0, 1 - (y - ground) / 9)
  self.shadow.Position = Vector3(x, ground, 0)
  self.shadow.LocalScale = Vector3(0.3 + near * 0.6, 0.3 + near * 0.6, 1)
end

function Thing:land()
  self.part.isUpdate = false
  self.shadow.Object:SetActive(false)
  local world, place = game.world, self.place.Position
  if self.is_bomb or not game:wants(self) then
    world.Effects:Play(self.is_bomb and 'smoke' or 'dust', place, 0.5)
    world.Sounds:Play(self.is_bomb and 'sizzle' or 'pop 1', 0.5)
    self.place.Object:Destroy(0)
    return
  end

  self.toy.LocalEuler = Vector3(0, 0, 0)
  Move.ScaleTo(self.toy, Vector3(1.35, 0.4, 1), 0.08)
  world.Effects:Play('splash', place, 0.6, nil, game.rules.juice)
  world.Effects:Play('dust', place, 0.6)
  world.Sounds:Play 'jelly 2'
  self.place.Object:Destroy(0.6)
  game:lost()
end

-- Into the basket, where one goes on seeing it.
function Thing:go_into(basket, number)
  -- It shakes there, and may leave her rim and come back: it is caught once.
  self.part.isUpdate, self.falls = false, false
  self.shadow.Object:SetActive(false)
  local umbrella = self.toy:Find 'Umbrella'
  if umbrella then umbrella.Object:SetActive(false) end
  self.place:SetParent(basket)
  local lies = game.heap[number]
  Move.LocalMoveTo(self.place, Vector3(lies[1], lies[2], lies[3]), 0.16)
  Move.PunchScale(self.toy, Vector3(0.25, -0.25, 0), 0.4)
end

---------------------------------------------------------------- who catches it

local Catcher = {}

function Catcher:Update()
  local input, delta = game.world.Input, game.world.Clock.Delta
  local seen = input.Position
  if input.IsHeld or (self.seen and (seen.X ~= self.seen.X or seen.Y ~= self.seen.Y)) then
    local wish = game.camera:ScreenToWorld(Vector3(seen.X, seen.Y, 10)).X
    self.wish = math.max(-edge, math.min(edge, wish))
  end
  self.seen = seen
  if game.is_over then return end

  local most = 12 * (1 - (game.rules.weight or 0) * game.count)
  local speed = math.max(-most, math.min(most, (self.wish - self.x) * 14))
  self.x = self.x + speed * delta
  self.speed = self.speed + (speed - self.speed) * math.min(1, delta * 12)
  self.place.Position = Vector3(self.x, ground, 0)
  self.toy.LocalEuler = Vector3(6, 180 - self.speed * 7, 0)
  self.basket.LocalEuler = Vector3(14, 180, self.speed * 1.1)
  self:move(math.abs(self.speed) > 0.7 and 'carry run' or 'carry')
end

function Catcher:move(motion)
  if motion == self.motion then return end
  self.motion = motion
  self.player:Play(motion, 0.1)
end

function Catcher:OnTriggerEnter2D(other)
  local part = find(other.Object, GameLuaBehaviour)
  local thing = part and part:GetBindLuaTable()
  if thing and thing.falls and not game.is_over then game:caught(thing) end
end

---------------------------------------------------------------- the game

function game:Start(root, level, host)
  self.root, self.host, self.world = root, host, Engine.World.Current
  self.rules, self.camera = levels[level], self.world.MainCamera
  self.heap = { { -0.32, 0.72, 0 }, { 0.3, 0.74, -0.05 }, { 0, 0.84, 0.25 }, { -0.16, 1.06, 0.05 }, { 0.2, 1.1, 0 } }
  self.count, self.left, self.dropped, self.next = 0, hearts, 0, patience
  self.spots, self.things, self.bombs = {}, {}, {}
  for spot in children(root, 'Spots') do self.spots[#self.spots + 1] = spot end
  for thing in children(root, 'Things') do
    local kind = thing.Name == 'Bomb' and self.bombs or self.things
    kind[#kind + 1] = thing.Object
  end

  local part = find(root, GameLuaBehaviour, 'Catcher')
  local parts = part.TransformObjDic
  Catcher.place, Catcher.toy, Catcher.basket = part.Transform, parts.toy, parts.basket
  Catcher.player = find(parts.toy.Object, Engine.ClipPlayer)
  Catcher.x, Catcher.wish, Catcher.speed = 0, 0, 0
  part:BindLuaTable(Catcher)
end

function game:Update()
  if self.is_over then return end
  if self.dropped == 0 and self.world.Input.IsHeld then self.next = math.min(self.next, 0.5) end
  self.next = self.next - self.world.Clock.Delta
  if self.next > 0 then return end
  self:drop()
  local rules = self.rules
  self.next = rules.second and self.dropped % 2 == 1 and rules.second or rules.pause
end

-- Never twice from the same place: whoever stands still cannot win.
function game:drop()
  local dice, rules = self.world.Dice, self.rules
  local from
  repeat from = math.floor(dice.Value * #self.spots) + 1 until from <= #self.spots and from ~= self.last
  self.last, self.dropped = from, self.dropped + 1

  local is_bomb = rules.bombs and not self.was_bomb and self.dropped > 1 and dice.Value < rules.bombs
  self.was_bomb = is_bomb
  local kinds = is_bomb and self.bombs or self.things
  local kind = kinds[self.dropped % #kinds + 1]
  if rules.order and not is_bomb then kind = self:choose(dice) end
  local made = self.world:Instantiate(kind, self.root.Transform)
  local part, spot = find(made, GameLuaBehaviour), self.spots[from]
  local parts = part.TransformObjDic
  local thing = setmetatable({
    part = part, place = made.Transform, toy = parts.toy, shadow = parts.shadow, is_bomb = part.longObjDic.bomb.value == 1,
    name = kind.Transform:Find('Toy')[0].Name, from = spot.Position, age = 0, aside = 0, up = 0, pull = rules.pull or 0,
    way = from % 2 * 2 - 1, spin = (dice.Value - 0.5) * 240,
  }, Thing)
  if rules.glide then thing.up = -rules.speed end
  if rules.flight then self:aim(thing, rules.flight, ground + 2.3) end
  made.Transform.Position = thing.from
  thing.shadow.Position = Vector3(0, -20, 0)
  part:BindLuaTable(thing)
  self:show_giver(spot)
end

-- Thrown so that it comes down at a place that is not near the last one.
function game:aim(thing, time, height)
  repeat thing.target = (self.world.Dice.Value * 2 - 1) * 3.2 until math.abs(thing.target - (self.target or 0)) > 1.9
  self.target = thing.target
  thing.aside = (thing.target - thing.from.X) / time
  thing.up = (height - thing.from.Y) / time + thing.pull * time / 2
end

-- What comes next in the row, or something else; never something else three times.
function game:choose(dice)
  local others, next_one = {}, nil
  for _, thing in ipairs(self.things) do
    if self:is_next(thing.Transform:Find('Toy')[0].Name) then next_one = thing else others[#others + 1] = thing end
  end
  if self.others and self.others >= 2 or dice.Value < 0.5 or #others == 0 then
    self.others = 0
    return next_one
  end
  self.others = (self.others or 0) + 1
  return others[math.floor(dice.Value * #others) % #others + 1]
end

function game:is_next(name) return self:picture('Caught ' .. self.count + 1).Object.Transform[0].Name == name end

function game:wants(thing) return not self.rules.order or self.is_over or self:is_next(thing.name) end

function game:show_giver(spot)
  local giver = spot:Find 'Giver'
  if not giver then return end
  if self.rules.flight then find(giver.Object, Engine.ClipPlayer):Play('throw', 0.05)
  else Move.PunchScale(giver, Vector3(0.12, -0.16, 0.12), 0.6) end
end

function game:caught(thing)
  local world, place = self.world, thing.place.Position
  if self.rules.hops and not thing.has_hopped then return thing:hop() end
  if not thing.is_bomb and not self:wants(thing) then
    world.Effects:Play('smoke', place, 0.6)
    world.Sounds:Play 'error'
    thing.place.Object:Destroy(0)
    if self.left == 1 then self.world:Create 'Mixed up' end
    self:lose_heart()
    return
  end

  if thing.is_bomb then
    world.Effects:Play('explosion', place, 0.7)
    world.Sounds:Play 'explosion 2'
    thing.place.Object:Destroy(0)
    -- The last one is named when it is over.
    if self.left == 1 then self.world:Create 'Bombed' end
    self:lose_heart()
    return
  end

  self.count = self.count + 1
  thing:go_into(Catcher.basket, self.count)
  world.Effects:Play('stars', place, 0.6)
  world.Sounds:Play 'catch'
  world.Sounds:Play('combo ' .. self.count, 0.7)
  Move.PunchScale(Catcher.basket, Vector3(0.12, -0.14, 0.12), 0.35)
  Kit.GameSigns.HideHint(world)
  local slot = self:picture('Caught ' .. self.count)
  slot.Color = Engine.Color.White
  slot.Sprite = world.Assets:Get('portraits/' .. thing.name)
  self:tell_givers(Engine.Mood.Grin)
  Move.PunchScale(slot.Transform, Vector3(0.5, 0.5, 0), 0.4)
  if self.count == wanted then self:win() end
end

function game:lost()
  if self.is_over then return end
  self.world.Sounds:Play('oh', 0.6)
  self:tell_givers(Engine.Mood.Surprised)
  self:lose_heart()
end

-- They see how it goes on.
function game:tell_givers(mood)
  for _, spot in ipairs(self.spots) do
    local giver = spot:Find 'Giver'
    if giver then
      giver.Object:Feel(mood)
      if mood == Engine.Mood.Grin then Move.Punch(giver, Vector3(0, 0.3, 0), 0.4, 2) end
    end
  end
end

function game:lose_heart()
  local heart = self:picture('Heart ' .. self.left)
  Paint.ColorTo(heart, Engine.Color(0.18, 0.13, 0.27, 0.55), 0.3)
  Move.Shake(heart.Transform, Vector3(8, 3, 0), 0.4)
  self.left = self.left - 1
  Catcher.toy.Object:Feel(Engine.Mood.Scared)
  if self.left > 0 then
    self:later(0.8, function() if not self.is_over then Catcher.toy.Object:Feel(Engine.Mood.Usual) end end)
    return
  end

  self.is_over = true
  Catcher:move 'sad'
  -- She puts her basket down.
  local basket = Catcher.basket
  Move.JumpTo(basket, basket.Parent.Position + Vector3(Catcher.x > 2 and -1.1 or 1.1, 0.1, -0.3), 0.5, 0.45)
  self:later(0.3, function() self.host:Fail() end)
end

function game:win()
  self.is_over = true
  self.host.IsWon = true
  Catcher:move 'cheer'
  Move.JumpTo(Catcher.basket, Catcher.basket.Position, 1.2, 0.7)
  self.world.Sounds:Play 'cheer small'
  self.world.Effects:Play('confetti', Vector3(0, 3, -3), 1)
  self:later(0.3, function() self.host:Success() end)
end

function game:picture(name) return find(self.root.Transform:Find('Screen/Tally/' .. name).Object, Engine.Image) end

function game:later(seconds, action) Kesh.MiniGameBase.Timer.Instance:Post2Scale(action, seconds) end

return game
