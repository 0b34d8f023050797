-- The first script: everything the player sees after the start begins here.

local home, tables = require 'home', require 'tables'

Zuz.Common.GameSchemeProxy.OnGetUseLang = tables.language

home.open()

-- Whoever starts the client can ask for a fight, or for a skill to look at.
local wishes = Zuz.Base.Config.userData
if wishes.fight then
  home.fight(wishes.fight)
  Zuz.Base.Config.SetConfig('fight', nil)
elseif wishes.skill then
  home.skill(wishes.skill)
  Zuz.Base.Config.SetConfig('skill', nil)
end

function Update(delta)
  home.update(delta)
end

function ClickBackBtn(twice)
  home.back()
end
