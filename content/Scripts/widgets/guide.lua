-- A guide that covers everything but the next thing to press.

local family = { title = 'Guide', icon = 'hint' }

local steps = {
  { 'tent', 'This is your tent. Tap it.' },
  { 'cake', 'Toys wake up hungry. Give them cake.' },
  { 'sheep', 'And somebody should count the sheep.' },
}
local places = { { 60, 120 }, { 390, 330 }, { 130, 560 } }
local size = 220

function family.build(room)
  local world, widgets, page = room.world, room.widgets, room.page
  local panel = room.panel('First steps', 26, 1010)

  local buttons = {}
  for i, step in ipairs(steps) do
    local tile = widgets:Show(panel, 'tile/' .. ({ 'teal', 'orange', 'blue' })[i], step[1])
    tile.CatchesPointer = true
    -- Held by its middle, like the cover: so the hole lies exactly over it.
    tile.Rectangle:Put(places[i][1] + size / 2 - 336, 505 - places[i][2] - size / 2, size, size)
    room.toy(tile.Transform, step[1], 20, 10, 180)
    buttons[i] = tile
  end

  local cover = room.make('Cover', panel, Zuz.UI.UIMakeHole)
  cover.Rectangle:Fill()
  cover.Color = Engine.Color.Rgb(0x2E2145, 0.72)
  local hint = widgets:PictureLabel(panel, '', 28)
  hint.Wraps = true

  local again = widgets:Button(panel, 'Once more', Kit.Tone.Marigold, Vector2(300, 96), 38)
  again.Rectangle:At(186, 866, 300, 96)

  local at = 0
  local function go(step)
    at = step
    local is_over = at > #steps
    cover.Object:SetActive(not is_over)
    again.Object:SetActive(is_over)
    hint.Content = is_over and '' or steps[at][2]
    if is_over then return world.Sounds:Play 'cheer small' end
    local target = buttons[at].Rectangle
    cover:SetArrow(target)
    hint.Rectangle:At(36, places[at][2] + size + 14, 600, 80)
  end
  for i, tile in ipairs(buttons) do
    Zuz.UI.EventTriggerListener.Get(tile.Object):add_onClick(function()
      room.cheer(tile.Transform)
      world.Sounds:Play 'pop 2'
      if i == at then go(at + 1) end
    end)
  end
  again.Clicked:Add(function() go(1) end)
  go(1)
end

return family
