-- A toy phone. Each app is a few lines that ask the phone, or a service behind it, for something; what comes back stands above them.

local phone = {}
local Utility = Zuz.Script.Utility

local world, widgets, body, answer, picture, asker, place
local mail_server, file_server, file_password, web
local count = 0

-- A picture may come later than its words.
local function say(text, toy)
  answer.Content = text
  picture.Sprite = world.Assets:Get('portraits/' .. (toy or 'phone'))
  picture.Transform.LocalScale = Vector3(0.85, 0.85, 1)
  Engine.TransformTweens.ScaleTo(picture.Transform, 1, 0.25):Ease(Engine.Ease.BackOut)
end

-- Who wants to know the place has to be allowed to; then it takes a moment.
local function find_place()
  if not world.Device.PlaceFinder.IsAllowed then
    Utility.CallEngineFunc 'requestPlacePermission'
    return say('Not allowed yet. Say yes, and ask me again.', 'compass')
  end
  place = place or world:Create('Place', nil, GPS):Get(GPS)
  place:StopGPS()
  place:StartGPS()
  place:Start()
  say('Looking at the stars ...', 'telescope')
end

local function tell_place()
  if not place or not place:IsFinished() then return end
  local found = place:GetLatLng()
  say(place:IsSuc() and string.format('You are at %.1f degrees north and %.1f east.', found.X, found.Y) or 'Too many clouds. No idea.', 'compass')
  place:StopGPS()
end

local function measure_screen()
  local notch = com.notch.NotchHelper
  local safe, size = notch.GetSafeArea(), world.Device.ScreenSize
  local text = string.format('My screen is %.0f by %.0f. ', size.X, size.Y)
  say(text .. (notch.hasNotchScreen() and string.format('A notch takes %.0f off its top.', size.Y - safe.Max.Y) or 'Nothing cuts into it.'), 'phone')
end

local function measure_keyboard()
  local height, info = VirtualKeyboardArea.VirtualKeyboard.GetHeight(VirtualKeyboardArea.KeyboardInfo())
  say(height > 0 and string.format('My keyboard covers %d of %d.', height, info.screenHeight) or 'You type on a real one, which covers nothing.', 'drum')
end

-- A report to the makers, with what they need to know in a file of its own.
local function send_mail()
  local path = Utility.GetPersistentDataPath() .. '/report.txt'
  Utility.WriteTextFile(path, Utility.GetDeviceModel() .. '\n' .. Utility.GetOperatingSystem())
  local sent = Zuz.Script.SmtpClass.SendMail(
    mail_server, 'player@camp.example', '', '', { 'makers@camp.example' }, 'My toy phone', 'It works!', { ['report.txt'] = path })
  say(sent and 'A report is on its way to the makers.' or 'The postman is ill. Try later.', 'mailbox')
end

local function keep_files()
  count = count + 1
  local files = FtpTest1.FtpWeb(file_server, 'drawings', 'player', file_password)
  local name = 'drawing ' .. count .. '.txt'
  files:Upload(name, '(o_o)')
  if not files:FileExist(name) then return say('The cloud has rained away.', 'cloud') end
  say(string.format('%s hangs in the cloud, one of %d.', name, #files:GetFileList '*.*'), 'cloud')
end

local function take_picture()
  CaptureImage.CaptureScreenshotMgr.Instance:CaptureScreenshot()
  -- It is written at the end of the next frame, and named after the time.
  phone.waiting = { frames = 4, since = System.DateTime.Now:ToString 'yyyyMMddHHmmss' }
  say('Say cheese!', 'camera')
end

local function show_picture()
  local waiting = phone.waiting
  if not waiting then return end
  waiting.frames = waiting.frames - 1
  if waiting.frames > 0 then return end
  phone.waiting = nil
  local newest = ''
  for _, path in pairs(Utility.GetFiles(Utility.GetPersistentDataPath() .. '/Screenshots/', '*.png', 0)) do
    if path > newest then newest = path end
  end
  if newest:match '[^/\\]*$' < waiting.since then return say('There is no room for a picture.', 'camera') end
  asker:Get(Zuz.Script.HTTPReq):DownLoadImage('file://' .. newest, function(sprite)
    picture.Sprite = sprite
    answer.Content = 'Saved as ' .. newest:match '[^/\\]+$'
  end)
end

local function ask_web()
  say('Knock, knock ...', 'cloud')
  Zuz.Script.HttpUtils.Get(web, 5, function(_, unreachable, _, problem, status)
    say(unreachable and 'Nobody is at home: ' .. problem or 'The service answers with ' .. status .. '. All is well.', 'bell')
  end)
end

local function tell_about()
  say(string.format('%s from the %s, %d cores, %d MB of memory, in the zone of %s.',
    Utility.GetDeviceModel(), walle.WalleChannelReader.getChannel(), Utility.GetCPUCount(), Utility.GetSystemMemory(), Utility.GetTimezoneStr()), 'phone')
end

local function shake()
  Vibration.Vibrate(300)
  Engine.TransformTweens.Shake(body, Vector3(10, 4, 0), 0.3)
  say('Brrr!', 'bell')
end

-- Everything that the phone has written, in one archive, and out of it again.
local function pack()
  local folder = Utility.GetPersistentDataPath()
  local archive, copy = folder .. '/suitcase.zip', folder .. '/unpacked'
  local is_packed = Utility.WriteTextFile(folder .. '/note.txt', 'Buy milk for the cat.')
    and pcall(Utility.CreateZip, archive, 'secret', folder, { 'note.txt' }, 9)
  if not is_packed then return say('There is no room for a suitcase.', 'chest') end
  Utility.DecompressFileAsync(archive, copy, function(done)
    say(done == 'true' and 'Packed and unpacked: ' .. Utility.ReadTextFile(copy .. '/note.txt') or 'The suitcase does not open any more.', 'chest')
  end, 'secret')
end

local function copy_answer()
  local text = answer.Content
  Utility.CopyTextToClipboard(text)
  say('Copied: ' .. text, 'crayon')
end

local apps = {
  { 'Place', 'pin', 'green', find_place }, { 'Screen', 'enlarge', 'blue', measure_screen }, { 'Keyboard', 'edit', 'violet', measure_keyboard },
  { 'Mail', 'mail', 'rose', send_mail }, { 'Files', 'cloud', 'teal', keep_files }, { 'Camera', 'camera', 'orange', take_picture },
  { 'Letter', 'bell', 'yellow', function() Utility.CallEngineFunc 'sendTrialMessage' end }, { 'Web', 'globe', 'ice', ask_web }, { 'About', 'info', 'red', tell_about },
  { 'Shake', 'vibration', 'blue', shake }, { 'Pack', 'backpack', 'green', pack }, { 'Copy', 'copy', 'violet', copy_answer },
}

local function add_app(i, row)
  local name, sign, color, run = table.unpack(row)
  local x, y = 44 + (i - 1) % 4 * 138, 470 + (i - 1) // 4 * 178
  local tile = widgets:Show(body, 'tile/' .. color, name)
  tile.Rectangle:At(x, y, 120, 120)
  tile.CatchesPointer = true
  local button = tile.Object:Add(Kit.SlabButton)
  button.Transition = Engine.Transition.None
  widgets:Icon(tile.Transform, sign, 64, Engine.Color.White).Rectangle:Put(0, 4, 64, 64)
  widgets:Label(body, name, 21, Engine.Color.White, Engine.TextAlignment.MiddleCenter).Rectangle:At(x - 8, y + 122, 136, 32)
  button.Clicked:Add(function()
    -- A double tap sends no two mails.
    if world.Pointers:Find(0).ClickCount > 1 then return end
    world.Sounds:Play 'tap 2'
    run()
  end)
end

function phone.open(mails, files, password, address)
  mail_server, file_server, file_password, web = mails, files, password, address
  world = Engine.World.Current
  widgets = Kit.Widgets(world.Assets)
  local camera = world:Create('Camera', nil, Engine.Camera):Get(Engine.Camera)
  camera.Clearing, camera.Background = Engine.Clearing.Color, Engine.Color.Rgb(0x6A4BB8)
  local canvas = Kit.Widgets.Canvas(world, 'Phone').Transform
  widgets:Show(canvas, 'win/ground', 'Ground').Rectangle:Fill()

  local case = widgets:Panel(canvas, Kit.Tone.Night)
  case.Object.Name = 'Body'
  case.Rectangle:At(50, 116, 620, 1080)
  body = case.Transform
  local clock = widgets:Label(body, os.date '%H:%M', 24, Engine.Color.White)
  clock.Rectangle:At(44, 20, 200, 40)
  local charge = Utility.GetBatteryLevel()
  widgets:Label(body, charge >= 0 and string.format('%.0f%%', 100 * charge) or 'plugged in', 20, Engine.Color.White, Engine.TextAlignment.MiddleRight)
    .Rectangle:At(376, 20, 160, 40)
  widgets:Icon(body, 'battery', 34, Engine.Color.White).Rectangle:At(546, 23, 34, 34)

  local card = widgets:Panel(body)
  card.Object.Name = 'Answer'
  card.Rectangle:At(36, 76, 548, 350)
  picture = widgets:Show(card.Transform, world.Assets:Get 'portraits/phone', 'Picture')
  picture.KeepsAspect = true
  picture.Rectangle:At(174, 20, 200, 200)
  answer = widgets:Label(card.Transform, '', 26, nil, Engine.TextAlignment.MiddleCenter)
  answer.Object.Name = 'Text'
  answer.Rectangle:At(30, 226, 488, 104)
  for i, row in ipairs(apps) do add_app(i, row) end

  asker = world:Create('Asker', nil, Zuz.Script.HTTPReq)
  Zuz.Script.FirebaseLuaBridge.HandleMessageReceived = function(title, text) say(title .. ': ' .. text, 'mailbox') end
  say 'Hello! Touch an app.'
end

function phone.update()
  tell_place()
  show_picture()
end

return phone
