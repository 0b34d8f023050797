-- Toys that change places, a chest that takes only treasure, and cards that can be pushed about.

local family = { title = 'Drag and drop', icon = 'hand' }

local crew = { 'captain', 'pilot', 'knight', 'archer', 'medic', 'king' }
local finds = { 'coin', 'frog', 'gem', 'duck', 'crown' }
local treasure = { coin = true, gem = true, crown = true }
local box = 126

-- A place on a panel with a toy that can be taken out of it.
local function add(room, panel, name, x, y)
  local slot = room.widgets:Show(panel, 'panel/sand', 'Slot')
  slot.CatchesPointer = true
  slot.Rectangle:At(x, y, box, box)
  local toy = room.toy(slot.Transform, name, 0, 0, box)
  toy.Rectangle:Pin(0.5, 0.5):Put(0, 0, box - 20, box - 20)
  toy.CatchesPointer = true
  local item = toy.Object:Add(Zuz.UI.Draggable)
  item.getUserData = function() return name end
  item.onBeginDrag = function()
    room.world.Sounds:Play 'pop 1'
    room.tween(toy.Transform, 1.15, 0.12)
  end
  item.onEndDrag = function() room.tween(toy.Transform, 1, 0.15) end
  return item
end

function family.build(room)
  local sounds = room.world.Sounds

  local team = room.panel('Your team', 26, 330)
  for i, name in ipairs(crew) do
    add(room, team, name, 66 + (i - 1) % 3 * 207, 44 + (i - 1) // 3 * 136).onAccept = function()
      sounds:Play 'swipe'
      return true
    end
  end

  local yard = room.panel('The chest', 414, 330)
  for i, name in ipairs(finds) do add(room, yard, name, i < 4 and 30 + (i - 1) * 142 or 101 + (i - 4) * 142, i < 4 and 44 or 180) end
  local chest = room.toy(yard, 'chest', 474, 108, 176)
  chest.CatchesPointer = true
  local sign = room.note(yard, 'Treasure only, please.', 466, 44, 190, 21)
  sign.Alignment = Engine.TextAlignment.UpperCenter
  chest.Object:Add(Zuz.UI.DropZone).onAccept = function(name)
    if treasure[name] then
      sign.Content = 'A ' .. name .. '! More?'
      sounds:Play 'coin'
      room.cheer(chest.Transform)
      return true
    end
    sign.Content = 'A ' .. name .. ' is no treasure.'
    sounds:Play 'error'
    Engine.TransformTweens.Shake(chest.Transform, Vector3(8, 0, 0), 0.3)
    return false
  end

  local desk = room.panel('The desk', 802, 234)
  for i, row in ipairs { { 'Push me', Kit.Tone.Sand, 40, 46 }, { 'Me too', Kit.Tone.Night, 330, 84 } } do
    local text, tone, x, y = table.unpack(row)
    local card = room.widgets:Panel(desk, tone)
    card.Rectangle:At(x, y, 230, 96)
    room.widgets:Label(card.Transform, text, 26, tone)
    card.Object:Add(DragUIController)
  end

  -- What went into the chest gets small and is gone.
  return function()
    local place = chest.Transform
    for i = place.ChildCount - 1, 0, -1 do
      local toy = place[i]
      toy:SetParent(place.Parent)
      room.tween(toy, 0, 0.25)
      toy.Object:Destroy(0.3)
    end
  end
end

return family
