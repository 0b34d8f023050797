-- The shop of the camp: everything here goes through the publisher's services.

local publisher = {}
local prices = {
  { item = '60 diamonds', toy = 'diamond', price = '0.99' }, { item = '300 diamonds', toy = 'chest', price = '4.99' }, { item = 'Season ticket', toy = 'ticket', price = '9.99' },
}

local world, widgets, speech, bubble, name, captain
local user

-- What was bought last, and when its buyer has touched it since.
local bought, touched
local calm = 1.5

local function say(text, motion)
  speech.Content = text
  Engine.TransformTweens.PunchScale(bubble, Vector3(0.02, 0.05, 0), 0.3, 1)
  captain:Continue(world.Assets:Get('motions/' .. (motion or 'idle')), 0.2)
end

local function show_user()
  name.Content = user and 'Player ' .. user or 'Log in'
end

local function log_in()
  -- Whoever leaves by a double tap does not want to come back at once.
  if world.Pointers:Find(0).ClickCount > 1 then return end
  if user then
    Karsk.KarskSDK.Instance:Logout()
    user = nil
    show_user()
    return say('See you soon!', 'wave')
  end
  Karsk.KarskSDK.Instance:Login(function(code, message, token, id, info)
    if code ~= 0 then return say(code == 1 and 'No hurry. The shop stays open.' or 'That did not work: ' .. message) end
    user = id
    show_user()
    say('Welcome, ' .. info:match '"name":"([^"]*)"' .. '!', 'wave')
    world.Effects:Play('hearts', Vector3(0, 3, 0))
  end, 'guestLogin')
end

local function buy(offer)
  -- It lies where "Buy" was: whoever goes on tapping there does not want another one.
  local now = world.Clock.UnscaledTime
  if offer == bought and now - touched < calm then
    touched = now
    return
  end
  if not user then return say 'Who are you? Please log in first.' end
  local order = Zuz.Script.Utility.NewGUID()
  Karsk.KarskSDK.Instance:PayOrderNew(1, user, offer.price, offer.item, order, Zuz.Script.Utility.Md5(order .. offer.item), false, 1, function(paid, code, text)
    if not paid then return say 'Maybe another time.' end
    bought, touched = offer, world.Clock.UnscaledTime
    say(offer.item .. ', there you are!', 'cheer')
    world.Effects:Play('confetti', Vector3(0, 3, 0))
    world.Sounds:Play 'coin'
  end, '1', 'USD')
end

local function share()
  Karsk.KarskSDK.Instance:ShareFacebook('https://toycamp.example/invite', function(shared)
    if shared then say('Thank you! The more, the merrier.', 'cheer') else say 'Our little secret, then.' end
  end)
end

local function build_camp()
  local function put(toy, x, z, turned, size)
    local made = world:Instantiate(world.Assets:Get('toys/' .. toy), Vector3(x, 0, z), Engine.Rotation.FromEuler(0, turned, 0))
    made.Transform.LocalScale = Vector3(size, size, size)
    return made
  end
  world:Instantiate(world.Assets:Get 'grounds/day')
  put('shop', 0, 4, 180, 1.5)
  put('chest', 2.5, 0.2, 205, 1)
  put('gift', -2.6, -0.2, 160, 0.9)
  put('tent', -5, 5.5, 150, 1.1)
  put('oak', 5.6, 6.5, 0, 1.3)
  put('pine', -7.5, 10, 0, 1.4)
  put('bush', 4.4, 2.6, 0, 1)
  local made = put('captain', 0, -1.2, 180, 1.15)
  made:Add(Engine.BlobShadow)
  captain = made:Add(Engine.ClipPlayer)
  local camera = world:Create('Camera', nil, Engine.Camera):Get(Engine.Camera)
  camera.Area = Engine.Rect(0, 0.38, 1, 0.62)
  camera.FieldOfView = 34
  camera.Transform:SetPose(Vector3(0, 3.6, -13), Engine.Rotation.FromEuler(8, 0, 0))
end

local function build_offers(sheet)
  for i, offer in ipairs(prices) do
    local tile = widgets:Show(sheet, 'tile/' .. ({ 'blue', 'violet', 'rose' })[i], offer.item)
    tile.Rectangle:At(24 + (i - 1) * 228, 176, 216, 208)
    tile.CatchesPointer = true
    local button = tile.Object:Add(Kit.SlabButton)
    button.Transition = Engine.Transition.None
    local toy = widgets:Show(tile.Transform, world.Assets:Get('portraits/' .. offer.toy), 'Toy')
    toy.Rectangle:At(38, -14, 140, 140)
    widgets:PictureLabel(tile.Transform, offer.item, 23).Rectangle:At(8, 118, 200, 36)
    local price = widgets:Show(tile.Transform, 'pill/dark', 'Price')
    price.Rectangle:At(48, 158, 120, 34)
    widgets:Label(price.Transform, '$' .. offer.price, 20, Engine.Color.White, Engine.TextAlignment.MiddleCenter).Rectangle:Fill()
    button.Clicked:Add(function() buy(offer) end)
  end
end

function publisher.open()
  world = Engine.World.Current
  widgets = Kit.Widgets(world.Assets)
  build_camp()
  local canvas = Kit.Widgets.Canvas(world, 'Shop').Transform
  local sheet = widgets:Show(canvas, 'panel/sheet', 'Sheet')
  sheet.CatchesPointer = true
  sheet.Rectangle:At(0, 740, 720, 620)
  sheet = sheet.Transform

  bubble = widgets:Panel(sheet).Rectangle
  bubble.Object.Name = 'Speech'
  bubble:At(24, -52, 672, 100)
  speech = widgets:Label(bubble, '', 27, nil, Engine.TextAlignment.MiddleCenter)
  speech.Rectangle:Fill(24, 8, 24, 12)
  widgets:Label(sheet, 'Fresh from the workshop', 30).Rectangle:At(30, 84, 500, 50)
  build_offers(sheet)

  local account = widgets:Button(sheet, 'Log in', Kit.Tone.Marigold, Vector2(400, 88), 32)
  account.Object.Name = 'Account'
  account.Rectangle:At(24, 416, 400, 88)
  account.Clicked:Add(log_in)
  name = account.Label
  local friends = widgets:Button(sheet, 'Share', Kit.Tone.Plum, Vector2(256, 88), 32)
  friends.Object.Name = 'Share'
  friends.Rectangle:At(440, 416, 256, 88)
  friends.Clicked:Add(share)
  say('Welcome to the shop!', 'wave')
end

return publisher
