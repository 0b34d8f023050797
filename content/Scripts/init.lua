-- The first script: everything the player sees after the start begins here.

local home, tables = require 'home', require 'tables'

-- What the client's own parts ask the scripts for.
Zuz.Common.GameSchemeProxy.OnGetUseLang = tables.language
Zuz.Common.GameSchemeProxy.OnGetLang = tables.text
tables.learn()
Zuz.Base.UtilityTool.HasNotchScreen = function()
  local device = Engine.World.Current.Device
  return device.SafeArea.Max.Y < device.ScreenSize.Y
end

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
