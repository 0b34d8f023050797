-- Something on the carousel: a balloon, perhaps with a helmet, a duck, or a bomb that takes along whoever stands beside it.

local Move = Engine.TransformTweens
local colors = {
  r = Engine.Color(0.88, 0.25, 0.18, 1), b = Engine.Color(0.18, 0.53, 0.94, 1), y = Engine.Color(0.99, 0.89, 0.31, 1), g = Engine.Color(0.17, 0.76, 0.58, 1),
}

local low = { d = true, x = true }
local beside = 1.4               -- units from one to the next

local target = { _DefineList = { { name = 'kind', type = 'text' }, { name = 'hits', type = 'int' } } }

function target:OnMouseDown()
  local game = self.mono:GetLuaCompInParent 'targets'
  if game then game:throw(self) end
end

function target:middle() return self.transform:ToWorld(Vector3(0, low[self.kind] and 0.6 or 1.05, 0)) end

-- The dart has arrived.
function target:struck(game)
  if self.is_gone or IsNull(self.object) then return end
  if self.kind == 'x' then return self:explode(game) end
  local world, toy, place = Engine.World.Current, self.transform:Find 'Toy', self:middle()
  if not game:wants(self.kind) then
    world.Sounds:Play(self.kind == 'd' and 'duck' or 'boing')
    Move.PunchScale(toy, Vector3(0.25, -0.3, 0.25), 0.5)
    game:mistake(place)
    return
  end

  self.hits = self.hits - 1
  if self.hits > 0 then
    local helmet = self.transform:Find 'Helmet'
    helmet:SetParent(nil)
    Move.JumpTo(helmet, helmet.Position + Vector3(1.5, -4, -3), 2.5, 0.8)
    helmet.Object:Destroy(0.8)
    world.Sounds:Play 'ricochet'
    world.Effects:Play('sparks', place, 0.7)
    return
  end

  world.Effects:Play('burst', place, 0.8, nil, colors[self.kind])
  world.Effects:Play('pieces', place, 0.5, nil, colors[self.kind])
  world.Sounds:Play 'balloon pop'
  self.is_gone = true
  self.object:Destroy(0)
  game:popped(self.kind)
end

-- No helmet helps against that, and one bomb lights the next.
function target:explode(game)
  local world, here = Engine.World.Current, self.transform.Position
  self.is_gone = true
  self.object:Destroy(0)
  world.Effects:Play('explosion', self:middle(), 0.55)
  world.Sounds:Play 'explosion'
  local floor = self.mono:GetLuaCompInParent 'targets.floor'
  for _, other in pairs(floor.mono:GetLuaCompsInChildren 'targets.target') do
    if not other.is_gone and Vector3.Distance(here, other.transform.Position) < beside then
      other.hits = 1
      other:struck(game)
    end
  end
end

return target
