-- The first script: everything the player sees after the start begins here.

local home = require 'home'

home.open()

function Update(delta)
  home.update(delta)
end

function ClickBackBtn(twice)
  home.back()
end
