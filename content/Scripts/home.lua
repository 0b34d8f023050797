-- The home screen: the camp above, a button that goes on where the player left, and the toy box with everything else.

local battle, camp, levels, overlay = require 'battle', require 'camp', require 'levels', require 'overlay'
local news, settings, shelf, toybox = require 'news', require 'settings', require 'shelf', require 'toybox'

local home = {}
local sheet_top = 574
local home_fight = 2
local world, widgets, canvas
local purse, banner, play, toy, progress, music
local featured

-- Something else has the screen, or is on its way there: another tap must not open a second one over it.
local away = false

local function memory() return world.Device.Preferences end

local function with_commas(number)
  local text = tostring(number)
  repeat
    local before = text
    text = text:gsub('^(%d+)(%d%d%d)', '%1,%2')
  until text == before
  return text
end

local function refresh()
  local games = toybox.list 'games'
  if #games == 0 then games = toybox.list 'gallery' end
  featured = toybox.next(games)[1] or games[1]
  purse.Content = with_commas(memory():GetInt 'coins')
  banner.Content = featured.name
  toy.Sprite = world.Assets:Get(featured.toy)
  play.Label.Content = featured.won > 0 and 'Go on' or 'Play'
  progress.Object.Parent:SetActive(featured.levels > 1)
  progress.Content = 'Level ' .. toybox.next_level(featured) .. ' of ' .. featured.levels
  shelf.refresh()
end

local function show(on)
  if not on then overlay.close() end
  camp.show(on)
  canvas.Object:SetActive(on)
end

-- Opens a page; the home screen rests until the player comes back.
local function open(entry, level)
  if away then return end
  away = true
  -- Whoever looks round the workshop goes on with the same game.
  if entry.group == featured.group then memory():Set('home/last', entry.page) end
  Client.PageOpener.Open(entry.page, level or toybox.next_level(entry), function()
    show(false)
    music:Pause()
  end, function()
    away = false
    music:Resume()
    show(true)
    refresh()
  end)
end

local function choose_level(entry)
  levels.open(widgets, entry, function(level) open(entry, level) end)
end

local function wake()
  away = false
  show(true)
  refresh()
end

-- The home screen rests meanwhile.
function home.fight(number)
  if away then return end
  away = true
  show(false)
  battle.open(number, wake)
end

function home.skill(number)
  away = true
  show(false)
  require('battle.preview').open(number, wake)
end

local function build_top()
  local top = canvas.Transform
  local pill = widgets:Show(top, 'pill/dark', 'Purse')
  pill.Rectangle:At(24, 29, 168, 46)
  local coin = widgets:Show(pill.Transform, world.Assets:Get 'portraits/coin', 'Coin')
  coin.Rectangle:At(-10, -8, 62, 62)
  purse = widgets:Label(pill.Transform, '', 23, Engine.Color.White, Engine.TextAlignment.MiddleCenter)
  purse.Rectangle:Fill(50, 0, 16, 0)
  purse.Wraps, purse.LeastSize = false, 12

  local gear = widgets:SignButton(top, 'gear', 68)
  gear.Rectangle:At(628, 20, 68, 72)
  gear.Clicked:Add(function() settings.open(widgets, shelf.open_workshop) end)
  news.build(widgets, top)
end

-- Two ways to begin at once: the game that comes next, large and with its toy, and beside it a fight.
local function build_play()
  local top = canvas.Transform
  local function place(name, text, tone, ribbon, x, width, letters, picture)
    local cloth = widgets:Cloth(top, '', 25, ribbon)
    cloth.Rectangle:At(x + 27, 366, width - 54, 50)
    cloth.Object.Name = name
    local button = widgets:Button(top, text, tone, Vector2(width, 100), letters, picture)
    button.Rectangle:At(x, 430, width, 100)
    return cloth.Transform[0].Object:Get(Engine.Text), button
  end

  local title, fight = place('Fight', 'Battle', Kit.Tone.Plum, Kit.Tone.Player, 24, 240, 34, 'swords')
  title.Content = battle.name_of(home_fight)
  fight.Clicked:Add(function()
    world.Sounds:Play 'level start'
    home.fight(home_fight)
  end)
  banner, play = place('Title', 'Play', Kit.Tone.Marigold, Kit.Tone.Enemy, 280, 416, 52)
  play.Label.Rectangle:Fill(150, 0, 20, 0)
  play.Clicked:Add(function()
    world.Sounds:Play 'level start'
    open(featured)
  end)
  toy = widgets:Show(play.Face.Transform, world.Assets:Get 'portraits/captain', 'Toy')
  toy.KeepsAspect = true
  toy.Rectangle:At(4, -44, 150, 150)
  local pill = widgets:Show(top, 'pill/dark', 'Progress')
  pill.Rectangle:At(390, 537, 196, 28)
  progress = widgets:Label(pill.Transform, '', 17, Engine.Color.White, Engine.TextAlignment.MiddleCenter)
  progress.Rectangle:Fill()
end

function home.open()
  world = Engine.World.Current
  widgets = Kit.Widgets(world.Assets)
  camp.build(function(number) home.fight(number) end)

  canvas = Kit.Widgets.Canvas(world, 'Home')
  local touch = world:Create('Touch', canvas.Transform, Engine.TouchArea)
  touch.Transform:At(0, 0, 720, sheet_top)
  touch:Add(Engine.PointerListeners):On(Engine.PointerEventKind.Down):Add(function(pointer) camp.touch(pointer.Position) end)
  build_top()
  build_play()
  shelf.build(widgets, canvas.Transform, sheet_top, function(entry, wants_levels)
    if wants_levels or toybox.is_done(entry) then choose_level(entry) else open(entry) end
  end)
  refresh()

  music = world:Create('Music', nil, Engine.SoundSource):Get(Engine.SoundSource)
  music.Loops = true
  music.Sound = world.Assets:Get 'songs/home'
  music:Play()
  settings.restore()
  LogHelpBase.LogMessage 'home'
end

function home.update(delta)
  camp.update(delta)
  shelf.update(delta)
end

-- A page that is open leaves by the same key.
function home.back()
  if not battle.back() and not away and not overlay.close() then shelf.back() end
end

return home
