-- A fair with three stalls. Each is a small game that this script opens by itself: it brings what the game loads and keeps, and hears how it ends.

local fair = {}
local playing, over = Kesh.GAME_STATE.PLAYING, Kesh.GAME_STATE.FINISH

-- Seconds in which one still sees how a game has ended.
local farewell = 1.5

local stalls = {
  { game = Targets.TargetsEnter, level = 1, name = 'Carousel', call = 'Ten darts, and they go round!', toy = 'red balloon', color = 'teal' },
  { game = Kesh.Catch, level = 1, name = 'Apple Rain', call = 'Five apples for a medal.', toy = 'basket', color = 'orange' },
  { game = DaroVova.DaroVovaEnter, level = 1, name = 'Moon Hoops', call = 'Who is faster than a robot?', toy = 'moon ball', color = 'violet' },
}

local world, widgets, canvas, stage, speech, music
local stall, won, left            -- the one that is being played, how it ended, and how long one still sees that

local function memory() return world.Device.Preferences end

local function say(text)
  speech.Content = text
  Engine.TransformTweens.PunchScale(speech.Transform.Parent, Vector3(0.02, 0.05, 0), 0.3, 1)
end

local function show_medals()
  local count = 0
  for _, one in ipairs(stalls) do
    local has = memory():GetInt('fair/' .. one.name) == 1
    one.medal.Opacity = has and 1 or 0.2
    if has then count = count + 1 end
  end
  return count
end

-- The fair rests below the game, which has a world of its own.
local function show(on)
  canvas.Object:SetActive(on)
  stage.Object:SetActive(on)
  if on then music:Resume() else music:Pause() end
end

local function come_back()
  local from = stall
  stall = nil
  show(true)
  if won then
    world.Sounds:Play 'win short'
    Engine.TransformTweens.PunchScale(from.medal.Transform, Vector3(0.4, 0.4, 0), 0.6, 2)
    say(show_medals() == #stalls and 'All three! You are the king of the fair.' or 'A medal! Wear it with pride.')
  elseif won == false then say 'So close! The first try is only for looking.'
  else say 'Off already? The stall stays open.' end
end

local function hear(message, values)
  if message == 'Finish' then
    won = values[0]
    -- At once: whoever goes away while his win is cheered keeps it.
    if won then memory():Set('fair/' .. stall.name, 1) end
  elseif message == 'Close' then
    come_back()
  end
end

local function load(path, done) Zuz.Base.AssetLoader.LoadAssetAsync(path, '', done) end

local function open(wanted)
  if stall then return end
  stall, won = wanted, nil
  world.Sounds:Play 'level start'
  local game, place = stall.game.Instance, 'fair/' .. stall.name .. '/'
  -- Some games ask their host to keep a text for them.
  game:SetupNetAPI(function(key, text, done)
    memory():Set(place .. key, text)
    done '0'
  end, function(key, done) done(memory():GetText(place .. key)) end)
  game:Open(stall.level, load, hear)
end

function fair.update(delta)
  if not stall then return end
  local game = stall.game.Instance
  if canvas.Object.IsActive and game:State() == playing then show(false) end
  -- Who begins anew instead of waiting plays on.
  left = game:State() == over and left - delta or farewell
  if left < 0 then game:Close() end
end

-- Nobody shall lose while he looks at another window.
local function rest(has_focus)
  local game = stall and stall.game.Instance
  if not game or game:State() == over then return end
  if has_focus then game:Resume() else game:Pause() end
end

local function add_stall(one, y)
  local card = widgets:Panel(canvas)
  card.Object.Name = one.name
  card.Rectangle:At(24, y, 672, 172)
  local ground = widgets:Show(card.Transform, 'tile/' .. one.color, 'Ground')
  ground.Rectangle:At(18, 18, 150, 132)
  local toy = widgets:Show(card.Transform, world.Assets:Get('portraits/' .. one.toy), 'Toy')
  toy.KeepsAspect = true
  toy.Rectangle:At(14, -18, 158, 158)
  widgets:Label(card.Transform, one.name, 34).Rectangle:At(190, 22, 330, 44)
  widgets:Label(card.Transform, one.call, 22, Kit.Look.InkSoft, Engine.TextAlignment.UpperLeft).Rectangle:At(190, 74, 290, 70)
  one.medal = widgets:Show(card.Transform, world.Assets:Get 'portraits/medal', 'Medal')
  one.medal.Rectangle:At(524, -18, 104, 104)
  local play = widgets:Button(card.Transform, 'Play', Kit.Tone.Plum, Vector2(160, 72), 28)
  play.Rectangle:At(492, 86, 160, 72)
  play.Clicked:Add(function() open(one) end)
end

function fair.open()
  world = Engine.World.Current
  widgets = Kit.Widgets(world.Assets)
  stage = world:Create('Stage').Transform
  local function put(path, x, z, turned, size)
    local made = world:Instantiate(world.Assets:Get(path), Vector3(x, 0, z), Engine.Rotation.FromEuler(0, turned, 0), stage)
    made.Transform.LocalScale = Vector3(size, size, size)
    return made
  end
  put('grounds/candy fair', 0, 0, 0, 1)
  put('toys/circus tent', 0, 7, 180, 1.1)
  local clown = put('toys/clown', 0, 0, 180, 1)
  clown:Add(Engine.BlobShadow)
  clown:Add(Engine.ClipPlayer):Play(world.Assets:Get 'motions/wave')
  local camera = world:Create('Camera', stage, Engine.Camera):Get(Engine.Camera)
  camera.FieldOfView = 34
  camera.Transform:SetPose(Vector3(0, 2.6, -13), Engine.Rotation.FromEuler(11.5, 0, 0))

  canvas = Kit.Widgets.Canvas(world, 'Stalls').Transform
  for i, one in ipairs(stalls) do add_stall(one, 480 + i * 196) end
  local bubble = widgets:Panel(canvas)
  bubble.Object.Name = 'Speech'
  bubble.Rectangle:At(130, 112, 460, 76)
  speech = widgets:Label(bubble.Transform, 'Three stalls, three medals!', 25, nil, Engine.TextAlignment.MiddleCenter)
  speech.Rectangle:Fill(20, 10, 20, 14)
  speech.LeastSize = 16
  show_medals()

  music = world:Create('Music', nil, Engine.SoundSource):Get(Engine.SoundSource)
  music.Loops, music.Sound = true, world.Assets:Get 'songs/circus'
  music:Play()

  local device = world.Device
  device:add_FocusChanged(rest)
  Kesh.MiniGameBase.GameObjectComs.AddOrGetLuaContainer(canvas.Object):BindLuaGameObject { OnDestroy = function() device:remove_FocusChanged(rest) end }
end

return fair
