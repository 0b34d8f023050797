-- A puppet of paper. Behind it stands one of two pictures: which one depends on where the player's server is.

local family = { title = 'Paper', icon = 'smile', is_outdoors = true }

function family.build(room)
  local world, widgets = room.world, room.widgets
  local stand = world:Instantiate(world.Assets:Get 'widgets/puppet')
  stand.Transform:SetPose(Vector3(0, 0.6, 0), Engine.Rotation.FromEuler(0, 0, 0))
  stand.Transform.LocalScale = Vector3(0.48, 0.48, 0.48)
  local puppet = stand.Transform:Find('Puppet').Object:Get(Engine.Animator)

  local panel = widgets:Panel(room.page, Kit.Tone.Night).Rectangle
  panel:At(0, 880, 672, 156)
  for i, name in ipairs { 'Jump', 'Roll' } do
    local button = widgets:Button(panel, name, i == 1 and Kit.Tone.Marigold or Kit.Tone.Cream, Vector2(280, 90), 32)
    button.Rectangle:At(40 + (i - 1) * 312, 34, 280, 90)
    -- The motion itself sets the number back when it has come to its end.
    button.Clicked:Add(function() puppet:Set('MeMeID', i) end)
  end

  room.leave = function() stand:DestroyNow() end
end

return family
