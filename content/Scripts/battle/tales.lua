-- What is told before, during and after a fight. There is one dialogue, one narrator and one halt for all: they ask for their texts
-- as they come, and get them in the order in which the report has named them.

local heroes, words = require 'battle.heroes', require 'battle.words'

local tales = {}

local told, next_one, first_after = {}, 1, 1

-- A dialogue has room for so many. What else is said becomes the next one.
local most_lines = 6

-- Who asks also says something to the answer.
local rooms = { talk = 1, ask = 2 }

-- Whoever taps elsewhere has given the last answer.
local function offer(scene, answers, number, reply)
  local shown = scene.Transform:Find 'Answers'
  scene:Get(Zuz.Battle.BattleCutsceneDialog).shotList[0].selection[number - 1] = shown.Object
  for i, answer in ipairs(answers) do
    local button = shown:Find('Answer ' .. i).Object:Get(Kit.SlabButton)
    button.Label.Content = words.of(answer)
    button.Clicked:Add(function() reply.Content = words.of { answer[3], answer[4] } end)
    reply.Content = words.of { answer[3], answer[4] }
  end
end

local function fill_dialog(scene, lines)
  local used = {}
  for i, line in ipairs(lines) do
    local text = scene.Transform:FindDeep('Line ' .. i).Object
    text:Get(Engine.Text).Content = line.text
    text.Transform:Find('Face').Object:Get(Engine.Image).Sprite = Engine.World.Current.Assets:Get('portraits/' .. line.toy)
    text.Transform:Find('Name')[0].Object:Get(Engine.Text).Content = words.of(heroes[line.toy].name)
    used[i] = text:Get(Engine.Text)
    if i > 1 and lines[i - 1].answers then offer(scene, lines[i - 1].answers, i - 1, used[i]) end
  end
  scene:Get(Zuz.Battle.BattleCutsceneDialog).shotList[0].scripts = used
end

local page

local function put_away()
  if page then page:DestroyNow() end
  page = nil
end

-- Sets up a small scene far from the battle, and takes a picture of it.
local function draw(ground, toys, sky)
  put_away()
  local world = Engine.World.Current
  page = world:Create 'Page'
  local place = page.Transform
  place.Position = Vector3(2000, 0, 0)
  local function put(path, x, z, turn)
    local made = world:Instantiate(world.Assets:Get(path), place)
    made.Transform.LocalPosition = Vector3(x, 0, z)
    made.Transform.LocalEuler = Vector3(0, turn, 0)
    return made
  end
  -- The battle keeps its own light.
  local light = put('grounds/' .. ground, 0, 0, 0):Get(Engine.SceneLight)
  light.Enabled, sky.Color = false, light.Surroundings.SkyLow
  for i, toy in ipairs(toys) do
    world.Assets:Get('motions/' .. toy[2]):Sample(put('toys/' .. toy[1], (i - (#toys + 1) / 2) * 1.7, 0, 180), 0.4)
  end
  local camera = world:Create('Camera', place, Engine.Camera):Get(Engine.Camera)
  camera.Enabled, camera.IsMain, camera.FieldOfView = false, false, 30
  camera.Transform.LocalPosition, camera.Transform.LocalEuler = Vector3(0, 1.7, -9), Vector3(2, 0, 0)
  return RenderObjectTool.Instance:RenderToTexture(nil, 'story', 584, 560, camera)
end

local function fill(scene)
  local tale = told[next_one]
  if not tale then return end
  next_one = next_one + 1
  if tale.lines then fill_dialog(scene, tale.lines)
  elseif tale.toys then
    local story = scene:Get(Zuz.Battle.BattleCutsceneCartoon)
    local picture = draw(tale.ground, tale.toys, scene.Transform:FindDeep('Sky').Object:Get(Engine.Image))
    story.zh_texs, story.en_texs = { picture }, { picture }
    scene.Transform:FindDeep('Line 1').Object:Get(Engine.Text).Content = tale.text
  else scene.Transform:FindDeep('Line 1').Object:Get(Engine.Text).Content = tale.text end
end

function tales.listen(on)
  Zuz.Common.GameSchemeProxy.OnTranslateGameObject = on and fill or nil
  if not on then put_away() end
end

function tales.rewind() next_one = 1 end

-- What is told from now on comes after the fight.
function tales.begin_end() first_after = #told + 1 end

function tales.skip_to_end() next_one = first_after end

function tales.forget()
  put_away()
  told, next_one = {}, 1
end

local paths = { talk = 'battle/dialog.prefab', tale = 'battle/tale.prefab', picture = 'battle/story.prefab' }

-- Takes what belongs together from a list, and tells the player with one of its calls to show it.
-- Gives the place of the next thing in the list.
function tales.take(list, start, toy_of, show)
  local kind = list[start][1]
  if rooms[kind] then
    local lines, place, room = {}, start, most_lines
    while list[place] and room >= (rooms[list[place][1]] or room + 1) do
      local event = list[place]
      local toy = toy_of(event[2])
      lines[#lines + 1] = { toy = toy, text = words.of { event[3], event[4] }, answers = event[1] == 'ask' and { event[5], event[6] } }
      if event[1] == 'ask' then lines[#lines + 1] = { toy = toy, text = '' } end
      room = room - rooms[event[1]]
      place = place + 1
    end
    told[#told + 1] = { lines = lines }
    show(paths.talk)
    return place
  end
  local row = list[start]
  local path = paths[kind] or error("there is no event '" .. tostring(kind) .. "'", 0)
  told[#told + 1] = { text = words.of { row[#row - 1], row[#row] }, ground = kind == 'picture' and row[2], toys = kind == 'picture' and row[3] }
  show(path)
  return start + 1
end

function tales.halt(text) told[#told + 1] = { text = text } end

return tales
