-- A floor of the carousel turns, and may turn back for a while, more slowly: everything still comes round.

local floor = { _DefineList = { { name = 'speed', type = 'float' }, { name = 'turns', type = 'float' } } }

function floor:Start()
  self.angle, self.time, self.pace = 0, 0, self.speed
end

function floor:Update()
  if not self.pace then return end
  local delta = Engine.World.Current.Clock.Delta
  self.time = self.time + delta
  local wish = self.turns > 0 and math.floor(self.time / self.turns) % 2 == 1 and -self.speed * 0.45 or self.speed
  self.pace = self.pace + (wish - self.pace) * math.min(1, delta * 5)
  self.angle = self.angle + self.pace * delta
  self.transform.LocalEuler = Vector3(0, self.angle, 0)
end

return floor
