-- Shield line: draw one line, then your friends must stay untouched until the storm is over.

local Base = Kesh.MiniGameBase
local find = Base.GameObjectComs.RegisterCom

-- What comes down in each level.
--   seconds  how long it lasts
--   pause    between two things
--   spread   how far beside the middle of its cloud a thing may fall
--   speed    with which it is thrown to the right
--   motion   of whoever throws it
local storms = {
  { seconds = 4.5, pause = 0.36, spread = 1.0, speed = 0 },
  { seconds = 5, pause = 0.3, spread = 0.9, speed = 0 },
  { seconds = 5, pause = 0.4, spread = 0.4, speed = 2 },
  { seconds = 5, pause = 0.34, spread = 0.8, speed = 0 },
  { seconds = 5, pause = 0.3, spread = 0.8, speed = 0 },
  { seconds = 5, pause = 0.32, spread = 0.9, speed = 0, motion = 'throw' },
  { seconds = 5, pause = 0.3, spread = 0.4, speed = -3.6 },
  { seconds = 5, pause = 0.45, spread = 0.9, speed = 0 },
  { seconds = 5, pause = 0.3, spread = 0.9, speed = 0 },
}

local shortest_line = 1.2
local weight_of_line = 3        -- for each unit of its length: it stands firm
local calm_before, calm_after = 0.8, 1.3
local highest_blow, ear = 0.7, 4   -- blows sound higher, the nearer to a friend
local softest_hit = 0.7         -- what only leans against a friend does no harm
local hint_speed = 3.2

local game = {}

local function children(root, name)
  local list, place = {}, root.Transform:Find(name)
  for i = 0, place.ChildCount - 1 do list[i + 1] = place[i] end
  return list
end

function game:Start(root, level, host)
  self.root, self.host, self.world = root, host, Engine.World.Current
  self.storm = storms[level]
  self.timer = Base.Timer.Instance
  self.drawer = find(root, Kesh.DaziZidaz.LinesDrawer_DaziZidaz, 'Drawer')
  self.bar = find(root, Kit.GoalBar, 'Bar')
  self.pencil = root.Transform:Find 'Pencil'
  self.thing = root.Transform:Find('Templates/Thing').Object
  self.clouds, self.friends, self.way = children(root, 'Clouds'), children(root, 'Friends'), children(root, 'Way')
  self.shown, self.dropped, self.sizes = 0, 0, {}
  for _, friend in ipairs(self.friends) do
    Base.CollisionTriggerListener.Get(friend.Object):RegisterCollisionEnter2D(function(contact) self:touched(friend, contact) end)
  end
end

function game:Update()
  if not self.is_drawn then self:draw() end
end

-- Follows the finger, and shows how much ink is left.
function game:draw()
  local line = self.drawer.currentLine
  if not line then
    if self.line then self:finish_line() end
    self:show_way()
    return
  end
  if line ~= self.line then self:begin_line(line) end
  self.bar.Value = line.InkLeft
  if line.pointCount > 0 then self:put_pencil(line:GetLastPoint()) end
  if line.InkLeft == 0 then self.drawer:EndDraw() end
end

function game:begin_line(line)
  self.line = line
  for _, part in ipairs { 'Shade', 'Gloss' } do
    find(line.Object, Engine.LineRenderer, part).Points = line.lineRenderer.Points
  end
  self.scratching = self.scratching or self:loop 'pencil loop'
  self.scratching:Play()
end

function game:finish_line()
  local line = self.line
  self.line = nil
  self.scratching:Stop()
  if IsNull(line) or line.Length < shortest_line then
    if not IsNull(line) then line.Object:Destroy() end
    self.bar.Value = 1
    return
  end
  self.is_drawn, self.drawer.Enabled = true, false
  line.rigidBody.Mass = line.Length * weight_of_line
  self.twang = find(line.Object, Kesh.Twang)
  Base.CollisionTriggerListener.Get(line.Object):RegisterCollisionEnter2D(function(contact) self:shielded(contact) end)
  self.pencil.Object:SetActive(false)
  self.root.Transform:Find('Way').Object:SetActive(false)
  Kit.GameSigns.HideHint(self.world, true)
  self:all_friends('scared', Engine.Mood.Scared)
  self.timer:Post2Scale(function() self:begin_storm() end, calm_before)
end

-- The pencil draws the hint again and again until somebody else draws.
function game:show_way()
  if #self.way == 0 then return end
  self.shown = (self.shown + self.world.Clock.Delta * hint_speed / 0.38) % (#self.way + 6)
  local last = math.min(math.floor(self.shown) + 1, #self.way)
  self:put_pencil(self.way[last].Position)
end

function game:put_pencil(place) self.pencil.Position = Vector3(place.X, place.Y, self.pencil.Position.Z) end

function game:begin_storm()
  local storm = self.storm
  self.storm_begun = true
  self.world.Sounds:Play(self.clouds[1]:Find 'Bolt' and 'thunder' or 'giggle')
  for _, cloud in ipairs(self.clouds) do cloud:Find('Load').Object:SetActive(false) end
  self:lightning(true)
  self.timer:Post2Scale(function() self:lightning(false) end, 0.4)
  self.timer:Post2Scale(function() self:drop() end, storm.pause, math.floor(storm.seconds / storm.pause))
  self.timer:Post2Scale(function() self:win() end, storm.seconds + calm_after)
end

-- Clouds only: animals have none.
function game:lightning(on)
  for _, cloud in ipairs(self.clouds) do
    local bolt = cloud:Find 'Bolt'
    if bolt then bolt.Object:SetActive(on) end
  end
end

function game:drop()
  if self.is_over then return end
  self.dropped = self.dropped + 1
  local storm, cloud = self.storm, self.clouds[self.dropped % #self.clouds + 1]
  local thing = self.world:Instantiate(self.thing, self.root.Transform)
  local aside = (self.world.Dice.Value * 2 - 1) * storm.spread
  thing.Transform.Position = cloud.Position + Vector3(aside, -0.3, 0)
  find(thing, Engine.Body2D).Velocity = Vector3(storm.speed, -1, 0)
  thing:Destroy(6)
  -- Whoever throws squeezes himself, and a cannon smokes.
  local thrower = cloud:Find 'Thrower' or cloud
  if not self.sizes[thrower] then self.sizes[thrower] = thrower.LocalScale end
  thrower.LocalScale = self.sizes[thrower]
  Engine.TransformTweens.PunchScale(thrower, self.sizes[thrower] * 0.14, 0.25, 2)
  if storm.motion then find(cloud.Object, Engine.ClipPlayer, 'Thrower'):Play(storm.motion, 0.05) end
  if storm.speed ~= 0 then self.world.Effects:Play('dust', cloud.Position + Vector3(-0.7, 0.5, -2), 0.8) end
end

function game:shielded(contact)
  if contact.Speed < 2.5 or contact.OtherObject.Name ~= 'Thing(Clone)' then return end
  self.blow = self.blow or self:source 'block'
  self.blow.Pitch = 0.9 + highest_blow * math.max(0, 1 - self:distance(contact.Point) / ear)
  self.blow:PlayOnce(self.blow.Sound, math.min(1, contact.Speed / 12))
  self.twang:Hit(contact.Point, contact.Normal * math.min(1, contact.Speed / 8))
  self.world.Effects:Play('dust', contact.Point, 0.5)
  self:relief()
end

-- From the head of the nearest friend.
function game:distance(place)
  local nearest = math.huge
  for _, friend in ipairs(self.friends) do
    local head = friend.Position
    nearest = math.min(nearest, math.sqrt((place.X - head.X) ^ 2 + (place.Y - head.Y - 2) ^ 2))
  end
  return nearest
end

-- They are afraid of what comes, and now and then grin because the line has held.
function game:relief()
  self.blows = (self.blows or 0) + 1
  if self.is_over or self.is_glad or self.blows % 4 ~= 0 then return end
  self.is_glad = true
  self:all_feel(Engine.Mood.Grin)
  self.timer:Post2Scale(function()
    self.is_glad = false
    if not self.is_over then self:all_feel(Engine.Mood.Scared) end
  end, 0.45)
end

function game:all_feel(mood)
  for _, friend in ipairs(self.friends) do friend.Object:Feel(mood) end
end

function game:touched(friend, contact)
  if self.is_over or not self.storm_begun or contact.Speed < softest_hit or contact.OtherObject.Name ~= 'Thing(Clone)' then return end
  self.is_over = true
  find(friend.Object, Engine.ClipPlayer, 'Toy'):Play('fall', 0.05)
  friend.Object:Feel(Engine.Mood.Sad)
  self.world.Effects:Play('stars', contact.Point, 1)
  self.world.Sounds:Play 'hurt'
  Base.MiniVibration.PlayPreset(Base.MiniVibration.PresetType.Failure)
  self.timer:Post2Scale(function() self.host:Fail() end, 1.2)
end

function game:win()
  if self.is_over then return end
  self.is_over = true
  self.host.IsWon = true
  self:all_friends('cheer', Engine.Mood.Grin)
  self.world.Sounds:Play 'cheer small'
  self.world.Effects:Play('confetti', Vector3(0, 3, -3), 1)
  self:clear_sky()
  self.timer:Post2Scale(function() self.host:Success() end, 1.4)
end

-- Whoever threw flies off, and a rainbow grows over the friends.
function game:clear_sky()
  local tweens = Engine.TransformTweens
  for i, cloud in ipairs(self.clouds) do
    tweens.MoveBy(cloud, Vector3(cloud.Position.X < 0 and -2 or 2, 4.5, 0), 0.9 + i * 0.15):Ease(Engine.Ease.BackIn)
  end
  local rainbow = self.root.Transform:Find 'Rainbow'
  rainbow.Object:SetActive(true)
  rainbow.LocalScale = Vector3(0.2, 0.2, 1)
  tweens.ScaleTo(rainbow, 1, 0.7):Ease(Engine.Ease.BackOut)
end

function game:all_friends(motion, mood)
  for _, friend in ipairs(self.friends) do
    find(friend.Object, Engine.ClipPlayer, 'Toy'):Play(motion, 0.15)
    friend.Object:Feel(mood)
  end
end

function game:source(name)
  local source = self.root:Add(Engine.SoundSource)
  source.Sound, source.PlaysWhenEnabled = self.world.Sounds:Find(name), false
  return source
end

function game:loop(name)
  local source = self:source(name)
  source.Loops = true
  return source
end

return game
