-- A script that lives on an object of its own: whoever hangs it there gets a monkey that claps for all who come near.

local Monkey = {}
Monkey.__index = Monkey

function Monkey:New() return setmetatable({ excited = 0 }, self) end

function Monkey:Awake(arguments)
  local place, world = arguments[0], Engine.World.Current
  self.player = world:Instantiate(world.Assets:Get 'toys/monkey', place.Transform):Add(Engine.ClipPlayer)
  -- Told in each step of physics who is still near.
  local senses = place:Add(PhysicsTriggerStay)
  senses.isOnTriggerStay = true
  senses:BindLuaTable(self)
  self.clock = Zuz.Script.BaseObject()
  self.clock:SetUpdateTimer(function(delta)
    self.excited = self.excited - delta
    self:Play(self.excited > 0 and 'cheer' or 'idle')
  end)
end

function Monkey:Play(motion)
  self.player:Continue(Engine.World.Current.Assets:Get('motions/' .. motion), 0.15)
end

function Monkey:OnTriggerStay(other) self.excited = 0.4 end

function Monkey:OnDestroy() self.clock:Dispose() end

return Monkey
