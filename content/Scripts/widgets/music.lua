-- Tracks that fade into each other, rain in the background, and how loud all that is.

local family = { title = 'Music', icon = 'music' }

local tracks = { { 'Toy march', 'drum' }, { 'Night market', 'lantern' }, { 'Lazy afternoon', 'sheep' } }
local rain = 101
local voices = { 'Hello', 'Cheer', 'Oh' }
local states = { 'Silence.', 'It comes in.', 'It plays.', 'It fades, the next one waits.' }
local quietest = -40

function family.build(room)
  local world, widgets = room.world, room.widgets
  local Music, Loudness = Zuz.Script.MusicController, Zuz.Script.SoundEngine

  local stage = room.panel('One after another', 26, 420)
  local toys = {}
  for i, track in ipairs(tracks) do
    local x = 28 + (i - 1) * 208
    toys[i] = room.toy(stage, track[2], x + 20, 44, 160)
    local button = widgets:Button(stage, track[1], Kit.Tone.Marigold, Vector2(200, 76), 23)
    button.Rectangle:At(x, 214, 200, 76)
    button.Clicked:Add(function() Music.SetBackgroundMusic(i, true, true, nil) end)
  end
  local loudness = widgets:Bar(stage, 'energy', Vector2(612, 24))
  loudness.Transform:At(30, 318, 612, 24)
  local note = room.note(stage, '', 30, 356, 600, 23)

  local weather = room.panel('Round it', 504, 200)
  widgets:Label(weather, 'Rain', 28).Rectangle:At(36, 60, 120, 50)
  local rains = widgets:Switch(weather, false)
  rains.Transform:At(140, 64, 84, 44)
  rains.Changed:Add(function(on)
    if on then Music.PlayBGSAudio(rain) else Music.StopBGSAudio() end
  end)
  for i, voice in ipairs(voices) do
    local button = widgets:Button(weather, voice, Kit.Tone.Player, Vector2(116, 72), 22)
    button.Rectangle:At(270 + (i - 1) * 126, 52, 116, 72)
    button.Clicked:Add(function() Music.PlayHeroAudio(i) end)
  end
  room.note(weather, 'Of each kind one sound plays at a time.', 36, 146, 600)

  local desk = room.panel('How loud', 762, 274)
  for i, row in ipairs { { 'All', 0 }, { 'Music', 3 }, { 'Sounds', 2 } } do
    local y = 46 + (i - 1) * 70
    widgets:Label(desk, row[1], 27).Rectangle:At(36, y, 130, 50)
    local slider = widgets:Slider(desk, 330, 1 - Loudness.GetVolume(row[2]) / quietest)
    slider.Transform:At(180, y + 20, 330, 14)
    slider.Changed:Add(function(share) Loudness.SetVolume(row[2], share == 0 and -80 or (1 - share) * quietest) end)
    local on = widgets:Switch(desk, not Loudness.GetMute(row[2]))
    on.Transform:At(552, y + 4, 84, 44)
    on.Changed:Add(function(value) Loudness.SetMute(row[2], not value) end)
  end

  local beat = 0
  return function(delta)
    local source = Music.AS
    if not source then return end
    beat = beat + delta * 4
    loudness:Show(source.IsPlaying and source.Volume or 0)
    note.Content = states[Music.musicState + 1]
    for i, toy in ipairs(toys) do
      local swing = i == Music.PlayingID and source.IsPlaying and math.sin(beat) * 7 * source.Volume or 0
      toy.Transform.LocalEuler = Vector3(0, 0, swing)
      toy.Opacity = i == Music.PlayingID and 1 or 0.5
    end
  end
end

return family
