-- Finds out which game servers there are. The list is in Zuz.Script.ServerInfo then, for whoever lets players choose.

local servers = {}

function servers.ask()
  local config = AssetsUpdator.UpdateConfig
  if not config or type(config.server_info_url) ~= 'string' then return end
  local place = Engine.World.Current:Create('Server list', nil, AssetsUpdator)
  local updater = place:Get(AssetsUpdator)
  updater:StartRoutine(updater:WaitUpdateServerInfo(config.server_info_url))
end

return servers
