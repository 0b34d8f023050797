-- Something on the carousel: a balloon, perhaps with a helmet, or a duck.

local Move = Engine.TransformTweens
local colors = {
  r = Engine.Color(0.88, 0.25, 0.18, 1), b = Engine.Color(0.18, 0.53, 0.94, 1), y = Engine.Color(0.99, 0.89, 0.31, 1), g = Engine.Color(0.17, 0.76, 0.58, 1),
}

local target = { _DefineList = { { name = 'kind', type = 'text' }, { name = 'hits', type = 'int' } } }

function target:OnMouseDown()
  local game = self.mono:GetLuaCompInParent 'targets'
  if game then game:throw(self) end
end

function target:middle() return self.transform:ToWorld(Vector3(0, self.kind == 'd' and 0.6 or 1.05, 0)) end

-- The dart has arrived.
function target:struck(game)
  if IsNull(self.object) then return end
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
  self.object:Destroy(0)
  game:popped(self.kind)
end

return target
