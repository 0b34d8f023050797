-- Runs first in the environment of every script game.

-- Brings a game to life: its script returns a table that hears of each frame and may have a Start.
function StartGame(script, root, level, host)
  local game = require(script)
  Kesh.MiniGameBase.GameObjectComs.AddOrGetLuaContainer(root):BindLuaGameObject(game)
  if game.Start then game:Start(root, level, host) end
end
