-- Pop what is wanted before time or darts run out. The floors and all that stands on them have scripts of their own.

local Move = Engine.TransformTweens
local QuibGame = DiviveZeri.lib_Ordwin.QuibG.QuibGame
local find = Kesh.MiniGameBase.GameObjectComs.RegisterCom

local flight = 0.13              -- seconds from the hand to the target
local fine = 2.5                 -- seconds that a mistake costs
local time_to_look = 4           -- seconds before time runs, unless a dart flies earlier
local top = 1050                 -- above it are signs, not the carousel

local game = {
  _DefineList = {
    { name = 'seconds', type = 'float' }, { name = 'darts', type = 'int' }, { name = 'wanted', type = 'text' }, { name = 'ordered', type = 'bool' },
    { name = 'dart', type = Engine.SceneObject }, { name = 'screen', type = Engine.Transform },
  },
}

function game:Start()
  self.world, self.left, self.calm, self.slots = Engine.World.Current, self.seconds, time_to_look, {}
  self.bar = find(self.world:Find 'Bar', Kit.GoalBar)
  self.barker = find(self.world:Find 'Barker', Engine.ClipPlayer)
  self.count = find(self.screen:Find('Darts/Count').Object, Engine.Text)
  for i = 1, #self.wanted do self.slots[i] = { kind = self.wanted:sub(i, i), picture = find(self.screen:Find('Wanted/Want ' .. i).Object, Engine.Image) } end
  self:point_at_next()
end

-- Where the order counts, the next one stands out.
function game:point_at_next()
  if not self.ordered then return end
  for _, slot in ipairs(self.slots) do
    if not slot.is_done then
      slot.picture.Color = Engine.Color(1, 1, 1, 0.9)
      Move.ScaleTo(slot.picture.Transform, 1.35, 0.25)
      return
    end
  end
end

function game:Update()
  if not self.left or self.is_over then return end
  local delta, input = self.world.Clock.Delta, self.world.Input
  if self.calm > 0 then self.calm = input.WentDown and 0 or self.calm - delta else self.left = self.left - delta end
  self.bar.Value = self.left / self.seconds
  if input.WentDown and not self.has_thrown and input.Position.Y < top then self:throw() end
  self.has_thrown = false
  if self.left <= 0 then self:finish(false) end
end

-- Without a target it flies past.
function game:throw(target)
  if self.is_over or not self.left or self.darts == 0 then return end
  self.has_thrown = true
  -- A dart is on its way already: a hasty finger costs nothing.
  if target and target.aimed and target.aimed >= target.hits then return end
  if target then target.aimed = (target.aimed or 0) + 1 end
  self.darts = self.darts - 1
  self.count.Content = tostring(self.darts)
  Move.PunchScale(self.count.Transform, Vector3(0.3, 0.3, 0), 0.25)
  self.world.Sounds:Play('throw', 0.6)

  local camera, input = self.world.MainCamera, self.world.Input.Position
  local from = camera:ScreenToWorld(Vector3(360, 60, 6))
  local to = target and target:middle() or camera:ScreenToWorld(Vector3(input.X, input.Y, 34))
  local dart = self.world:Instantiate(self.dart)
  dart.Transform.Position = from
  dart.Transform:LookAt(to)
  Move.MoveTo(dart.Transform, to, target and flight or 0.4)
  dart:Destroy(target and flight or 0.4)
  self:later(flight, function()
    if target then target.aimed = target.aimed - 1 end
    if target and not self.is_over then target:struck(self) end
    if self.darts == 0 then self:later(0.35, function() self:finish(false) end) end
  end)
end

-- In order only the first that is left counts.
function game:slot_for(kind)
  for _, slot in ipairs(self.slots) do
    if not slot.is_done then
      if slot.kind == kind then return slot end
      if self.ordered then return nil end
    end
  end
end

function game:wants(kind) return self:slot_for(kind) ~= nil end

function game:popped(kind)
  local slot = self:slot_for(kind)
  slot.is_done = true
  slot.picture.Color = Engine.Color.White
  slot.picture.Transform.LocalScale = Vector3(1, 1, 1)
  Move.PunchScale(slot.picture.Transform, Vector3(0.6, 0.6, 0), 0.4)
  self:point_at_next()
  self.done = (self.done or 0) + 1
  self.world.Sounds:Play('combo ' .. self.done, 0.7)
  Kit.GameSigns.HideHint(self.world)
  self:show 'cheer'
  if self.done == #self.slots then self:finish(true) end
end

function game:mistake(place)
  self.left = self.left - fine
  self.world.Effects:Play('smoke', place, 0.4)
  Move.Shake(self.bar.Transform, Vector3(6, 0, 0), 0.3)
  self:show 'laugh'
end

-- The barker sees it all.
function game:show(motion)
  self.barker:Play(motion, 0.1)
  self.shown = (self.shown or 0) + 1
  local now = self.shown
  self:later(1, function() if self.shown == now and not self.is_over then self.barker:Play('idle', 0.2) end end)
end

function game:finish(is_won)
  if self.is_over then return end
  self.is_over = true
  self.barker:Play(is_won and 'cheer' or 'sad', 0.1)
  if is_won then
    Kesh.GameEntry.Of(self.world).IsWon = true
    self.world.Sounds:Play 'cheer small'
    self.world.Effects:Play('confetti', self.world.MainCamera:ScreenToWorld(Vector3(360, 900, 8)), 1)
    self:let_fly()
  end
  self:later(0.4, function()
    local root = QuibGame.Instance
    if is_won then root.onWin() else root.onFail() end
  end)
end

-- The fair gives all its balloons away.
function game:let_fly()
  for i = 0, 13 do
    local toy = self.world:Instantiate(self.world.Assets:Get('toys/' .. ({ 'red', 'blue', 'yellow', 'green' })[i % 4 + 1] .. ' balloon'))
    local place = toy.Transform
    place.Position = Vector3((i * 5 % 14 - 6.5) * 0.5, -2.5 - i * 0.35, i % 2 == 0 and -2.6 or 2.6)
    Move.MoveBy(place, Vector3(math.sin(i) * 0.8, 13, 0), 2.6)
  end
end

function game:later(seconds, action) Kesh.MiniGameBase.Timer.Instance:Post2Scale(action, seconds) end

return game
