-- The camp's notice board: a bell on the home screen, and behind it what the service has to tell and letters that came to the phone.

local json, overlay = require 'json', require 'overlay'

local news = {}
local world, widgets, bell, count, number, asker
local url
local notices, letters, pictures = {}, {}, {}

local function memory() return world.Device.Preferences end

-- Notices keep their numbers, so one of them says what was read.
local function count_new()
  local read, new = memory():GetInt 'news/read', 0
  for _, notice in ipairs(notices) do
    if notice.id > read then new = new + 1 end
  end
  for _, letter in ipairs(letters) do
    if not letter.is_read then new = new + 1 end
  end
  return new
end

local function refresh()
  local new = count_new()
  count.Object:SetActive(new > 0)
  number.Content = tostring(new)
end

local function show_picture(image, address)
  local function hang(sprite)
    pictures[address] = sprite
    if not IsNull(image) then image.Sprite = sprite end
  end
  if pictures[address] then hang(pictures[address]) else asker:Get(Zuz.Script.HTTPReq):DownLoadImage(address, hang) end
end

-- One player likes a notice once in a while; the service counts all of them.
local function add_heart(card, notice)
  local heart = widgets:Button(card, tostring(notice.likes), notice.is_liked and Kit.Tone.Enemy or Kit.Tone.Cream, Vector2(112, 56), 22, 'heart')
  heart.Object.Name = 'Like'
  heart.Rectangle:At(456, 108, 112, 56)
  heart.IsInteractive = not notice.is_liked
  heart.Clicked:Add(function()
    heart.IsInteractive, notice.is_liked = false, true
    world.Sounds:Play 'pop 1'
    Engine.TransformTweens.PunchScale(heart.Transform, Vector3(0.2, 0.2, 0), 0.35, 2)
    Zuz.Script.HttpUtils.Post(url:gsub('%.json$', '/like'), 5, { 'id', tostring(notice.id) }, function(_, _, failed, _, status, text)
      notice.likes = status == 200 and tonumber(text) or notice.likes
      if not IsNull(heart) then heart.Label.Content = tostring(notice.likes) end
    end)
  end)
end

local function add_card(list, notice)
  local card = widgets:Panel(list, Kit.Tone.Sand)
  card.Object.Name = notice.title
  card.Rectangle.Size = Vector2(592, 184)
  local ground = widgets:Show(card.Transform, notice.is_letter and 'tile/rose' or 'tile/blue', 'Ground')
  ground.Rectangle:At(18, 20, 140, 140)
  local picture = widgets:Show(ground.Transform, world.Assets:Get(notice.is_letter and 'portraits/mailbox' or 'portraits/tent'), 'Picture')
  picture.Rectangle:Fill(10, 10, 10, 10)
  -- Until it comes, if it does, the tent stands there.
  if notice.picture then show_picture(picture, notice.picture) end
  local title = widgets:Label(card.Transform, notice.title, 26)
  title.Rectangle:At(178, 16, 390, 36)
  title.Wraps, title.LeastSize = false, 14
  local text = widgets:Label(card.Transform, notice.text, 20, Kit.Look.InkSoft, Engine.TextAlignment.UpperLeft)
  text.Rectangle:At(178, 54, notice.likes and 270 or 390, 110)
  text.CutsLines, text.LeastSize = true, 13
  if notice.likes then add_heart(card.Transform, notice) end
end

local function open()
  local sheet = overlay.open(widgets, 'News', 'News', 660, 800)
  if not sheet then return end
  local view = widgets:List(sheet, Vector2(600, 610), 14)
  view.Rectangle:At(26, 52, 612, 614)
  local done = widgets:Button(sheet, 'Done', Kit.Tone.Marigold, Vector2(260, 80), 34)
  done.Rectangle:At(200, 690, 260, 80)
  done.Clicked:Add(overlay.close)
  for _, list in ipairs { letters, notices } do
    for _, notice in ipairs(list) do add_card(view.Content, notice) end
  end
  if #letters + #notices == 0 then
    widgets:Label(sheet, 'Nothing new. The camp is quiet today.', 25, Kit.Look.InkSoft, Engine.TextAlignment.MiddleCenter).Rectangle:At(40, 300, 580, 60)
  end
  if notices[1] then memory():Set('news/read', notices[1].id) end
  for _, letter in ipairs(letters) do letter.is_read = true end
  refresh()
end

-- Letters come at any time, also while the player is elsewhere.
local function hear_letters()
  local post = Zuz.Script.FirebaseLuaBridge
  post.HandleTokenReceived = function(token) LogHelpBase.LogMessage('letters come to ' .. token) end
  post.HandleMessageReceived = function(title, body)
    table.insert(letters, 1, { title = title, text = body, is_letter = true })
    refresh()
    if bell.IsActive then
      world.Sounds:Play 'message'
      Engine.TransformTweens.PunchScale(bell.Transform, Vector3(0.2, 0.2, 0), 0.5, 3)
    end
  end
  post.Start()
end

function news.build(given_widgets, parent)
  world, widgets = Engine.World.Current, given_widgets
  bell = widgets:SignButton(parent, 'bell', 68)
  bell.Rectangle:At(548, 20, 68, 72)
  bell.Clicked:Add(open)
  count = widgets:Show(bell.Transform, 'tag/enemy', 'New')
  count.Rectangle:At(40, -8, 34, 28)
  number = widgets:Label(count.Transform, '', 18, Engine.Color.White, Engine.TextAlignment.MiddleCenter)
  number.Rectangle:Fill()
  asker = world:Create('News', nil, Zuz.Script.Notice, Zuz.Script.HTTPReq)
  refresh()
  hear_letters()

  url = AssetsUpdator.UpdateConfig and AssetsUpdator.UpdateConfig.notice_url
  if type(url) ~= 'string' then return end
  asker:Get(Zuz.Script.Notice):GetJson(url, function(text)
    notices = {}
    local read = json.read(text)
    for _, notice in ipairs(type(read) == 'table' and read or notices) do
      -- Whoever writes one may leave something out, or write something else: the others are there all the same.
      if type(notice) == 'table' then
        notice.id, notice.title, notice.text = tonumber(notice.id) or 0, tostring(notice.title or ''), tostring(notice.text or '')
        notice.picture = type(notice.picture) == 'string' and notice.picture or nil
        notices[#notices + 1] = notice
      end
    end
    refresh()
  end)
end

return news
