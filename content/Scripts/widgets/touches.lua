-- Who hears a touch, and who does not; words that fit; and what the program says.

local family = { title = 'Touches', icon = 'paw' }

-- In their own letters, each as large as it fits: texts and sizes of a language belong together.
local greetings = {
  { 'EN', 40, 'Good morning, toys' }, { 'DE', 23, 'Einen wunderschönen guten Morgen' }, { 'ZH', 46, '玩具们，早上好' },
  { 'FR', 36, 'Bonjour, les jouets' },
}
local more = { 'and ducks', 'and drums', 'and kites', 'and cake' }

-- A map hears where it is touched, a pane of glass over it keeps that from it, and the screen hears what is for nobody.
local function build_map(room)
  local world, widgets = room.world, room.widgets
  local panel = room.panel('Put flags on it', 26, 330)
  local map = widgets:Show(panel, 'panel/night', 'Map')
  map.Rectangle:At(30, 50, 400, 250)
  for i, toy in ipairs { 'oak', 'tent', 'pine', 'castle' } do room.toy(map.Transform, toy, ({ 20, 130, 300, 220 })[i], ({ 130, 20, 150, 70 })[i], 90) end
  local area = room.make('Area', map.Transform, Zuz.UI.ClickedOnUI)
  area.Rectangle:Fill()
  local glass = room.make('Glass', map.Transform, NoDrawingRayCast)
  glass.Rectangle:Fill()
  local shine = widgets:Show(glass.Transform, 'panel/cream', 'Shine')
  shine.Rectangle:Fill()
  shine.Opacity = 0.25
  glass.Object:SetActive(false)

  area.onMouseClick = function(place)
    -- Its foot stands where the finger was.
    room.toy(map.Transform, 'flag', 0, 0, 70).Rectangle.LocalPosition = Vector3(place.X + 14, place.Y + 34, 0)
    local stars = world:Instantiate(world.Assets:Get 'effects/stars', map.Transform)
    stars.Transform.LocalPosition, stars.Transform.LocalScale = Vector3(place.X, place.Y, 0), Vector3(60, 60, 60)
    -- On narrow screens they shrink with the map.
    stars:Add(UIParticleScale)
    world.Sounds:Play 'pop 1'
  end

  local note = room.note(panel, 'Touch the map.', 450, 56, 200)
  local cover = widgets:Button(panel, 'Glass', Kit.Tone.Plum, Vector2(190, 76), 28)
  cover.Object.Name = 'Glass over it'
  cover.Rectangle:At(450, 214, 190, 76)
  cover.Clicked:Add(function()
    local covers = not glass.Object.IsSelfActive
    glass.Object:SetActive(covers)
    note.Content = covers and 'Nothing gets through the glass.' or 'Touch the map.'
    world.Sounds:Play(covers and 'switch on' or 'switch off')
  end)

  local beside, taps = room.make('Beside', room.page, Zuz.UI.ClickedOnScreen), 0
  beside.onClick:Add(function()
    taps = taps + 1
    note.Content = 'Beside everything: ' .. taps
  end)
end

local function build_words(room)
  local world, widgets = room.world, room.widgets
  local panel = room.panel('Words that fit', 404, 300)
  local greeting = widgets:Label(panel, '', 40, Kit.Look.Ink, Engine.TextAlignment.MiddleCenter)
  greeting.Rectangle:At(30, 46, 430, 70)
  greeting.Wraps = false
  local sizes = greeting.Object:Add(Zuz.UI.LocalizationFontSize)
  for _, row in ipairs(greetings) do
    local script = Zuz.UI.LocalizationFontSize.Script()
    script.langKey, script.fontSize = Zuz.UI.LocalizationFontSize.LangKey[row[1]], row[2]
    sizes.scripts:Add(script)
  end
  local shown = 0
  local function turn()
    shown = shown % #greetings + 1
    greeting.Content, greeting.Size = greetings[shown][3], sizes.scripts[shown - 1].fontSize
  end
  turn()
  local language = widgets:Button(panel, 'Language', Kit.Tone.Marigold, Vector2(180, 72), 25)
  language.Rectangle:At(470, 44, 180, 72)
  language.Clicked:Add(turn)

  -- A row that is in order in the same frame in which it grows.
  local row = room.make('Row', panel, Engine.RowLayout)
  row.Rectangle:At(30, 130, 440, 50)
  row.Spacing, row.SetsWidth, row.Alignment = 10, true, Engine.TextAlignment.MiddleLeft
  row.Object:Add(UI.LayoutRebuildImmediate)
  local words = {}
  local function add()
    if #words == #more then
      for _, word in ipairs(words) do word.Object:DestroyNow() end
      words = {}
    end
    local word = widgets:Label(row.Transform, more[#words + 1], 24)
    word.Wraps = false
    words[#words + 1] = word
  end
  add()
  local button = widgets:Button(panel, 'And?', Kit.Tone.Cream, Vector2(180, 64), 25)
  button.Rectangle:At(470, 126, 180, 64)
  button.Clicked:Add(add)

  -- The same sentence twice: on the right the name of the song stays in one line.
  for i, keeps in ipairs { false, true } do
    local text = widgets:Label(panel, '', 21, Kit.Look.InkSoft, Engine.TextAlignment.UpperLeft)
    text.Rectangle:At(30 + (i - 1) * 320, 202, 292, 80)
    local sentence = '小羊最爱的歌是Twinkle Twinkle Star，每天都要唱三遍。'
    if keeps then text.Object:Add(Zuz.UI.EnglishWrapText):SetWarpText(sentence) else text.Content = sentence end
  end
end

local function build_messages(room)
  local widgets = room.widgets
  local panel = room.panel('What the program says', 752, 284)
  local board = widgets:Label(panel, 'Nothing yet.', 21, Kit.Look.InkSoft, Engine.TextAlignment.UpperLeft)
  board.Rectangle:At(36, 50, 400, 200)
  board.Wraps = false
  local heard = {}
  local receiver = room.make('Receiver', room.page, Zuz.UI.LogMessageReceiver)
  receiver.onRecive = function(message)
    table.insert(heard, 1, message:match('[^\n]*'):sub(1, 32))
    heard[7] = nil
    board.Content = table.concat(heard, '\n')
  end
  -- The bell keeps what it does; whoever has the bell can ring it.
  local bell = room.toy(panel, 'bell', 470, 20, 150)
  local keeper, rings = bell.Object:Add(Zuz.UI.InputHandler), 0
  keeper.onHandler = function()
    rings = rings + 1
    room.world.Sounds:Play 'bicycle bell'
    room.cheer(bell.Transform)
    LogHelpBase.LogMessage('The bell has rung: ' .. rings)
  end
  local ring = widgets:Button(panel, 'Ring', Kit.Tone.Marigold, Vector2(190, 76), 30)
  ring.Rectangle:At(450, 182, 190, 76)
  ring.Clicked:Add(function() keeper.onHandler() end)
end

function family.build(room)
  build_map(room)
  build_words(room)
  build_messages(room)
  local hello = room.widgets:Cloth(room.page, 'Any touch sends this away', 22, Kit.Tone.Marigold)
  hello.Object.Name = 'Hello'
  hello.Rectangle:At(44, 170, 372, 58)
  hello.Object:Add(Zuz.UI.AnyTouch)
end

return family
