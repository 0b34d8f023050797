-- Change something and save: the running client reads this file again at once.

local toy = Engine.World.Current:Find 'Captain'
local sign = Engine.World.Current:Find('Canvas/Sign/Text'):Get(Engine.Text)
local time = 0

function Update(delta)
  time = time + delta
  toy.Transform.Position = Vector3(math.sin(time) * 1.5, math.abs(math.sin(time * 4)) * 0.5, -2)
  toy.Transform.Euler = Vector3(0, 180 - math.cos(time) * 50, 0)
  sign.Content = 'On patrol for ' .. math.floor(time) .. ' s'
end

-- Any method of the client can be replaced. These dice are loaded; without the next lines they are fair again.
patch(Zuz.Common.Random, 'RangedRandom', function(core, min, max)
  return max - 1
end, 1)
