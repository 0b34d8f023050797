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
  local panel = widgets:Panel(room.page).Rectangle
  panel:At(0, 26, 672, 1010)

  -- Each is a little smaller than its picture: the hole then ends inside of that.
  local buttons = {}
  for i, step in ipairs(steps) do
    local button = room.make(step[1], panel, Engine.TouchArea)
    button.Rectangle:Put(places[i][1] + size / 2 - 336, 505 - places[i][2] - size / 2, size - 16, size - 16)
    widgets:Show(button.Transform, 'tile/' .. ({ 'teal', 'orange', 'blue' })[i], 'Tile').Rectangle:Fill(-8, -14, -8, -8)
    room.toy(button.Transform, step[1], 12, 4, 180)
    buttons[i] = button
  end

  -- The cover keeps to the shape of the panel.
  local shape = widgets:Show(panel, 'panel/cream', 'Shape')
  shape.Rectangle:Fill()
  shape.Object:Add(Engine.Mask).ShowsGraphic = false
  local cover = room.make('Cover', shape.Transform, Zuz.UI.UIMakeHole)
  cover.Rectangle:Fill()
  cover.Color = Engine.Color.Rgb(0x2E2145, 0.7)
  local hand = widgets:Icon(panel, 'hand', 76, Engine.Color.White)
  local speech = widgets:Show(panel, 'menu/list', 'Speech')
  local hint = widgets:Label(speech.Transform, '', 26, nil, Engine.TextAlignment.MiddleCenter)
  hint.Rectangle:Fill()

  local again = widgets:Button(panel, 'Once more', Kit.Tone.Marigold, Vector2(300, 96), 38)
  again.Rectangle:At(186, 866, 300, 96)

  local at, time = 0, 0
  local function go(step)
    at = step
    local is_over = at > #steps
    for _, part in ipairs { cover, hand, speech } do part.Object:SetActive(not is_over) end
    again.Object:SetActive(is_over)
    if is_over then return world.Sounds:Play 'cheer small' end
    cover:SetArrow(buttons[at].Rectangle)
    hint.Content = steps[at][2]
    local width = 60 + 14 * #steps[at][2]
    speech.Rectangle:At((672 - width) / 2, places[at][2] + size + 22, width, 56)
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

  return function(delta)
    if at > #steps then return end
    time = time + delta
    local nod = math.abs(math.sin(time * 3)) * 14
    hand.Rectangle:At(places[at][1] + size * 0.62 + nod, places[at][2] + size * 0.62 + nod, 76, 76)
  end
end

return family
