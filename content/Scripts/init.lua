-- The first script: everything the player sees after the start begins here.

local home, servers, tables = require 'home', require 'servers', require 'tables'

-- What the client's own parts ask the scripts for.
Zuz.Common.GameSchemeProxy.OnGetUseLang = tables.language
Zuz.Common.GameSchemeProxy.OnGetLang = tables.text
tables.learn()
com.notch.NotchHelper.Init()
Zuz.Base.UtilityTool.HasNotchScreen = com.notch.NotchHelper.hasNotchScreen

home.open()
servers.ask()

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
