-- Links and pictures in a text, what was written as HTML, and lines that are too long.

local family = { title = 'Texts', icon = 'document' }

local pages = {
  start = 'Our camp pays in <quad name=coin size=34 width=1/> coins and <quad name=gem size=34 width=1/> gems. '
    .. 'Ask <a href=captain>the captain</a> what they buy, or go and <a href=harbour>look at the ships in the harbour</a> first.',
  captain = 'The captain says: three <quad name=coin size=34 width=1/> for a hat, one <quad name=gem size=34 width=1/> for a whole tent. '
    .. 'That is all he knows. <a href=start>Back to the gate</a>.',
  harbour = 'No ship today, only a <quad name=duck size=44 width=1/>. It looks as if it owned the place. '
    .. '<a href=start>Back to the gate</a>, or <a href=captain>tell the captain</a>.',
}

-- Plain spaces count for nothing there.
local function say(text) return (text:gsub(' ', '&nbsp;')) end

local letter = '<p><span style="font-size:15px;color:#E8473F"><b>' .. say 'News from the kitchen' .. '</b></span></p>'
  .. '<p>' .. say 'Soup is ' .. '<i>ready.</i></p>'
  .. '<p><font color="#148567">' .. say 'Bring your own spoon' .. '</font>' .. say ' &amp; a friend.' .. '</p>'

local function long_line(room, parent, kind, text, y, width)
  local slot = room.widgets:Show(parent, 'field/idle', 'Slot')
  slot.Rectangle:At(30, y, width, 54)
  local inner = room.make('View', slot.Transform, Engine.RectangleMask)
  inner.Rectangle:Fill(14, 2, 14, 2)
  local label = room.make('Line', inner.Transform, kind)
  label.Size, label.Color, label.Wraps, label.Alignment = 25, Kit.Look.Ink, false, Engine.TextAlignment.MiddleLeft
  label.Content = text
  return label, slot
end

function family.build(room)
  local world, widgets = room.world, room.widgets

  local story = room.panel('Read and tap', 26, 236)
  local text = room.make('Story', story, Zuz.UI.LinkImageTextEx)
  text.Rectangle:At(36, 50, 600, 170)
  text.Size, text.Color, text.LineSpacing, text.Alignment = 28, Kit.Look.Ink, 1.15, Engine.TextAlignment.UpperLeft
  local pictures = text.Object:Add(Zuz.UI.SpritePools)
  for _, name in ipairs { 'coin', 'gem', 'duck' } do pictures.m_SpriteList:Add(world.Assets:Get('portraits/' .. name)) end
  text.Content = pages.start
  text.onHrefClick:Add(function(name)
    world.Sounds:Play 'page turn'
    text.Content = pages[name]
  end)

  local board = room.panel('Written as HTML', 328, 196)
  local news = widgets:Label(board, Zuz.Script.HtmlToRtf.Instance:to_richtext(letter):sub(2), 23, nil, Engine.TextAlignment.UpperLeft)
  news.Rectangle:At(36, 48, 600, 140)

  local lines = room.panel('Too long', 590, 446)
  local name = 'Field Marshal Sir Archibald Thistlewood of the Seven Hills'
  local cut, slot = long_line(room, lines, Zuz.UI.UIText, name, 54, 612)
  cut.Rectangle:Fill()
  cut.ellipsis = true
  local width = widgets:Slider(lines, 560, 0.6)
  width.Transform:At(56, 142, 560, 14)
  local function fit(share) slot.Rectangle.Width = 140 + share * 472 end
  width.Changed:Add(fit)
  fit(0.6)
  room.note(lines, 'The dots come where the box ends.', 30, 168, 600)

  local glides = long_line(room, lines, Engine.Text, 'This one has so much to say that it has to walk up and down all day: ' .. name, 220, 612)
  glides.Object:Add(Engine.SizeFitter).Width = Engine.FitMode.Preferred
  glides.Rectangle:Pin(0, 0.5):Put(0, 0, 900, 40)
  glides.Object:Add(Zuz.UI.FlowText)

  local spread = widgets:Label(lines, 'AIR BETWEEN', 30, Kit.Look.Ink, Engine.TextAlignment.MiddleCenter)
  spread.Rectangle:At(30, 308, 612, 44)
  local spacing = spread.Object:Add(Zuz.UI.TextSpacing)
  spacing.Spacing = 6
  local air = widgets:Slider(lines, 560, 0.25)
  air.Transform:At(56, 382, 560, 14)
  air.Changed:Add(function(share) spacing.Spacing = share * 24 end)
end

return family
