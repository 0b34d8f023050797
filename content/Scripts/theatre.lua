-- A little theatre. The show runs on what scripts have for moving things: an object with timers of its own, moments of clips that call back,
-- runners drawn like a flip-book, and a desk from which whoever tries it out can call everything by hand.

local theatre = {}

-- Who may play, as their author wrote it down; the faction says whether it has fur, the class whether it wears a hat.
local company = CSVParser.LoadFileData [[
{name}id,toy,fur,hat,stars
{type}int,string,int,int,int
1,captain,0,1,2
2,clown,0,1,3
3,bear,1,0,3
4,wizard,0,1,2
5,rabbit,1,0,1
6,ninja,0,0,3
7,fox,1,0,2
8,king,0,1,3
]]

local places = { -2.1, 0, 2.1 }
local tempo = 1
local world, widgets, speech, desk, root
local director, songs, song
local cast, runners = {}, {}

local function say(text)
  speech.Content = text
end

local function put(path, x, y, z, turned, size)
  local made = world:Instantiate(world.Assets:Get(path), Vector3(x, y, z), Engine.Rotation.FromEuler(0, turned, 0), root)
  made.Transform.LocalScale = Vector3(size, size, size)
  return made
end

-- Everybody beats the floor or claps at a moment of his own clip, whatever the others do.
local acts = {
  { clip = 'pound', moments = { 0.3, 0.9 }, sound = 'stamp', effect = 'dust' },
  { clip = 'dance', moments = { 0.1, 0.7 }, sound = 'step wood', effect = 'notes' },
  { clip = 'applaud', moments = { 0.18 }, sound = 'click 3' },
}

-- Whoever is touched swells for a moment, and then has a word to say.
local lines = { 'I was born for this.', 'Is my mother here?', 'Louder, please!', 'They pay me in cake.', 'Watch my feet.' }

local function listen(actor, number, name)
  local touched = actor:Add(Zuz.Common.SelectableObjectBase)
  touched.ObjectId = number
  touched.onTouchedDown = function() world.Sounds:Play 'pop 1' end
  touched.onTouch = function(id) say('The ' .. name .. ': "' .. lines[(id + math.random(#lines)) % #lines + 1] .. '"') end
end

-- On the screen an actor is as good as four corners.
local function touch(point)
  for _, actor in ipairs(cast) do
    local corners = {}
    for i, corner in ipairs { { -0.8, 0 }, { 0.8, 0 }, { 0.7, 2.6 }, { -0.7, 2.6 } } do
      local seen = theatre.camera:WorldToScreen(actor.Transform.Position + Vector3(corner[1], corner[2], 0))
      corners[i] = Vector2(seen.X, seen.Y)
    end
    if Common.MathUtil.IsInConvex(point, corners) then return actor:Get(Zuz.Common.SelectableObjectBase):OnTouched() end
  end
end

local function act(actor, number)
  local row = acts[number]
  local animator = actor:Add(Engine.Animator)
  local controller = Engine.AnimatorController()
  local state = Engine.AnimatorState()
  state.Name, state.Clip = row.clip, world.Assets:Get('motions/' .. row.clip)
  controller.States:Add(state)
  animator.Controller, animator.Speed = controller, tempo
  local listener = Zuz.Script.AnimEventListener.Get(actor)
  for _, time in ipairs(row.moments) do
    listener:AddEvent(row.clip, time, function()
      world.Sounds:Play(row.sound, 0.5)
      if row.effect then world.Effects:Play(row.effect, actor.Transform.Position + Vector3(0, row.effect == 'notes' and 2.2 or 0, 0)) end
    end)
  end
end

-- One in fur, one with a hat, and a star: whoever is picked first for each, and others after them.
local function choose_cast()
  local wanted = Zuz.Script.HeroLineupResolve()
  wanted:AddCondition(1, 1)
  wanted:AddCondition(2, 1)
  wanted:AddCondition(3, 3)
  local order = {}
  for i = 0, company:MaxRecord() - 1 do table.insert(order, math.random(#order + 1), company:GetRecord(i)) end
  for _, row in ipairs(order) do wanted:AddHero(tonumber(row.data.id), tonumber(row.data.fur), tonumber(row.data.hat), tonumber(row.data.stars)) end
  for _, actor in ipairs(cast) do actor:DestroyNow() end
  cast = {}
  local names = {}
  for i, id in pairs(wanted:Resolve(#places)) do
    local toy = company:GetRecord('id', tostring(id))[0].data.toy
    local actor = put('toys/' .. toy, places[i + 1], 0, 0, 180, 1.1)
    actor:Add(Engine.BlobShadow)
    act(actor, i + 1)
    listen(actor, i + 1, toy)
    cast[i + 1], names[i + 1] = actor, toy
  end
  say('Tonight: the ' .. table.concat(names, ', the ') .. '.')
end

-- Runners are not animated: they show one mesh after another, all in the same step.
local function add_runner(toy, x)
  local assets = world.Assets
  local runner = world:Create('Runner', root, Engine.MeshRenderer, ActionInfoList, Engine.SphereCollider, Engine.Body3D)
  runner.Transform:SetPose(Vector3(x, 0, 3.4), Engine.Rotation.FromEuler(0, 90, 0))
  runner.Transform.LocalScale = Vector3(0.85, 0.85, 0.85)
  local skin = runner:Get(Engine.MeshRenderer)
  skin.Material = assets:Get 'materials/lit'
  local body, touch = runner:Get(Engine.Body3D), runner:Get(Engine.SphereCollider)
  body.Kind, touch.IsTrigger, touch.Radius = Engine.BodyKind.Kinematic, true, 0.4
  local pages = runner:Get(ActionInfoList)
  local standing = assets:Get('crowd/' .. toy):Get(Engine.MeshRenderer).Mesh
  pages.playingFrames = { assets:Get('strides/' .. toy .. ' left'), standing, assets:Get('strides/' .. toy .. ' right'), standing }
  skin.Mesh = standing
  pages.perFrameTime, pages.groupId, pages.enableGroupAction, pages.isPlayBySelf = 0.11, 1, true, true
  -- Only what says something of itself is told: here the drum.
  pages.isTriggerCollideByHasOrganBase = true
  pages:RegisterMemberEventHandler(function(event, _, drum)
    if event ~= 'OnTriggerEnter' then return end
    world.Sounds:Play('bounce 1', 0.6)
    Engine.TransformTweens.PunchScale(drum.Transform, Vector3(0.25, 0.25, 0.25), 0.4, 3)
  end)
  runners[#runners + 1] = runner.Transform
end

local function put_drum()
  local drum = put('toys/drum', -1.1, 0, 3.4, 180, 0.9)
  drum:Add(Engine.SphereCollider).Radius = 0.5
  local data = OrganComponentData()
  data.componentType = 'Drum'
  drum:Add(OrganBaseComponent).componentSet:Add(data)
end

-- An object that brings its own script: theatre/monkey.lua.
local function invite_monkey()
  local seat = Engine.SceneObject 'Monkey'
  seat:Add(Engine.SphereCollider).Radius = 1.1
  seat:Add(Zuz.Script.LuaBehaviour).luaScript = world.Assets:Get 'scripts/theatre.monkey'
  local monkey = world:Instantiate(seat, root)
  monkey.Transform:SetPose(Vector3(1.15, 0, 4.4), Engine.Rotation.FromEuler(0, 180, 0))
end

local function move(delta)
  for _, runner in ipairs(runners) do
    local x = runner.Position.X + 2.6 * tempo * delta
    runner.Position = Vector3(x > 6.5 and -6.5 or x, 0, 3.4)
  end
end

local function set_tempo(value)
  tempo = math.max(0.5, math.min(2, value))
  for _, actor in ipairs(cast) do actor:Get(Engine.Animator).Speed = tempo end
  say(string.format('Tempo %.0f%%.', tempo * 100))
end

local function throw_flowers()
  world.Sounds:Play 'applause'
  world.Effects:Play('confetti', Vector3(0, 4, 0))
end

local function change_song()
  song = song % #songs + 1
  theatre.music.Sound = world.Assets:Get('songs/' .. songs[song])
  theatre.music:Play()
  say('The band plays "' .. songs[song] .. '".')
end

-- What the desk offers; each name is on a row of its own.
local commands = {
  { 'Faster', function() set_tempo(tempo + 0.25) end }, { 'Slower', function() set_tempo(tempo - 0.25) end }, { 'New cast', choose_cast },
  { 'Flowers', throw_flowers }, { 'Another song', change_song }, { 'One more runner', function() add_runner('sailor', -6.5) end },
}

local function make_row(parent)
  local row = widgets:Show(parent, 'menu/row', 'Row')
  row.CatchesPointer = true
  row.Rectangle:Pin(0, 1):Put(0, 0, 480, 72)
  row.Rectangle.Pivot = Vector2(0.5, 0.5)
  local label = widgets:Label(row.Transform, '', 28, nil, Engine.TextAlignment.MiddleCenter)
  label.Rectangle:Fill()
  local button = row.Object:Add(Kit.SlabButton)
  button.Transition = Engine.Transition.None
  local item = row.Object:Add(UI.UiExtend.ScrollRectItem)
  item.names, item.monos = { 'desc' }, { label }
  button.Clicked.Bound:Add(item, 'Deliver', 'onBtnEvent')
  return item
end

-- The menu looks for its parts by their names.
local function build_desk(canvas)
  local place = world:Create('Desk', canvas, Engine.Rectangle)
  place.Transform:Pin(0.5, 0.5):Put(0, 0, 560, 600)
  local ground = widgets:Panel(place.Transform)
  ground.Object.Name = 'Bg'
  ground.Rectangle:Fill()
  local inner = world:Create('root', ground.Transform, Engine.Rectangle).Transform
  inner:Fill(40, 30, 40, 60)
  local list = world:Create('List', inner, Engine.Rectangle, Engine.ScrollView, Engine.TouchArea)
  list.Transform:Fill()
  local view = world:Create('Viewport', list.Transform, Engine.Rectangle, Engine.RectangleMask)
  view.Transform:Fill()
  local rows = world:Create('Content', view.Transform, UI.UiExtend.ScrollRectTable):Get(UI.UiExtend.ScrollRectTable)
  rows.Transform:Pin(0, 1):Put(0, 0, 480, 550)
  rows.tileItem, rows.columns, rows.padding, rows.pageSize, rows.renderPerFrames = make_row(rows.Transform), 1, Vector2(0, 10), 8, 8
  list:Get(Engine.ScrollView).Content, list:Get(Engine.ScrollView).IsHorizontal = rows.Transform, false
  widgets:Cloth(place.Transform, "Director's desk", 28, Kit.Tone.Plum).Rectangle:At(110, -32, 340, 64)
  local close = widgets:SignButton(place.Transform, 'cross', 60)
  close.Object.Name = 'closeBtn'
  close.Rectangle:At(506, -24, 60, 64)

  desk = place:Add(Zuz.Script.DebugAction)
  place.Transform.LocalPosition = desk.orginPos
  for _, row in ipairs(commands) do desk:Register(row[1], row[2]) end
end

local function open_desk()
  desk:Show()
  local names = {}
  for i, row in ipairs(commands) do names[i] = { name = row[1] } end
  desk:UpdateList(names)
end

local function build_front(canvas)
  local area = world:Create('Touch', canvas, Engine.TouchArea)
  area.Transform:At(0, 0, 720, 1040)
  area:Add(Engine.PointerListeners):On(Engine.PointerEventKind.Down):Add(function(pointer) touch(pointer.Position) end)
  local left = widgets:Show(canvas, 'stage/curtain', 'Left curtain').Rectangle
  local right = widgets:Show(canvas, 'stage/curtain', 'Right curtain').Rectangle
  for side, curtain in pairs { [-1] = left, [1] = right } do
    curtain:Pin(0.5, 1):Put(side * 200, 20, 400, 1120)
    curtain.LocalScale = Vector3(-side, 1, 1)
    Engine.InterfaceTweens.SlideTo(curtain, Vector2(side * 440, 20), 1.4):Delay(0.5)
  end
  widgets:Show(canvas, 'stage/valance', 'Valance').Rectangle:Pin(0.5, 1):Put(0, 30, 900, 190)
  widgets:Cloth(canvas, 'Little Theatre', 34, Kit.Tone.Marigold).Rectangle:At(160, 60, 400, 70)
  for i, viewer in ipairs { 'mouse', 'hat', 'rabbit', 'bear', 'hat', 'mouse' } do
    local head = widgets:Show(canvas, 'stage/' .. viewer, viewer).Rectangle
    head:Pin(0, 0):Put(-20 + (i - 1) * 128, 186, 150, 150)
    director:AddTimer(i * 0.2, function()
      Engine.TransformTweens.PunchScale(head, Vector3(-0.04, 0.08, 0), 0.4, 1)
      return 1.2 / tempo
    end)
  end

  local sheet = widgets:Show(canvas, 'panel/sheet', 'Sheet').Transform
  sheet:Pin(0.5, 0):Put(0, 0, 720, 236)
  speech = widgets:Label(sheet, '', 25, nil, Engine.TextAlignment.MiddleCenter)
  speech.Object.Name = 'Speech'
  speech.Rectangle:At(30, 18, 660, 72)
  local open = widgets:Button(sheet, "Director's desk", Kit.Tone.Marigold, Vector2(400, 92), 32, 'sliders')
  open.Object.Name = 'Open'
  open.Rectangle:At(160, 104, 400, 92)
  Zuz.Script.EngineObjectExtention.AddIntervalListener(open.Clicked, open_desk, 0.5)
end

function theatre.open()
  world = Engine.World.Current
  widgets = Kit.Widgets(world.Assets)
  cast, runners, tempo = {}, {}, 1
  root = world:Create('Stage').Transform
  put('grounds/theatre', 0, 0, 0, 0, 1)
  for _, row in ipairs { { 'castle', 0.4, 11, 1.7 }, { 'pine', -3.6, 9, 1.5 }, { 'pine', -5.6, 11, 1.8 }, { 'oak', 5, 9.5, 1.5 }, { 'bush', 2.6, 7, 1 }, { 'bush', -2, 7.4, 1 } } do
    put('toys/' .. row[1], row[2], 0, row[3], 180, row[4])
  end
  local camera = world:Create('Camera', root, Engine.Camera):Get(Engine.Camera)
  theatre.camera, camera.FieldOfView = camera, 34
  camera.Transform:SetPose(Vector3(0, 5.4, -18.5), Engine.Rotation.FromEuler(11, 0, 0))

  -- It has a clock of its own, and calls its timers by that.
  director = Zuz.Script.BaseObject()
  director:SetUpdateTimer(move)
  director:AddTimer(6, function()
    throw_flowers()
    return 9 + math.random() * 6
  end)

  local canvas = Kit.Widgets.Canvas(world, 'Front').Transform
  build_front(canvas)
  build_desk(canvas)
  ActionInfoList.AddGroupId(1)
  put_drum()
  invite_monkey()
  for i, toy in ipairs { 'boy', 'schoolgirl', 'chef', 'postman' } do add_runner(toy, -6.5 + i * 3) end
  choose_cast()

  songs, song = { 'circus', 'toy march', 'umbrella' }, 1
  theatre.music = world:Create('Music', nil, Engine.SoundSource):Get(Engine.SoundSource)
  theatre.music.Loops, theatre.music.Sound = true, world.Assets:Get('songs/' .. songs[song])
  theatre.music:Play()
end

return theatre
