-- A slide show with what is said in it: lines and typed words go by the film's own clock.

local family = { title = 'Film', icon = 'video' }

local scenes = {
  { 'tent', 'It is early in the camp.' },
  { 'captain', 'The captain is up first.' },
  { 'frog', 'Almost first.' },
  { 'king', 'The king wants breakfast.' },
  { 'cake', 'Cake, of course.' },
  { 'sheep', 'Nobody asked the sheep.' },
}
local scene_time = 2.5

function family.build(room)
  local world, widgets = room.world, room.widgets
  local panel = room.panel('A morning in the camp', 26, 1010)
  local screen = widgets:Show(panel, 'panel/night', 'Screen')
  screen.Rectangle:At(36, 52, 600, 560)
  local picture = room.toy(screen.Transform, 'tent', 110, 40, 380)

  local film, words = Engine.Film(), Zuz.UI.SubtitleData()
  film.PicturesPerSecond = 1 / scene_time
  for i, scene in ipairs(scenes) do
    film.Pictures:Add(world.Assets:Get('portraits/' .. scene[1]))
    local line = Zuz.UI.SubtitleData.Data()
    line.start, line['end'], line.text = math.floor((i - 1) * scene_time * 1000) + 200, math.floor(i * scene_time * 1000) - 100, scene[2]
    words.data:Add(line)
  end

  local line = widgets:PictureLabel(screen.Transform, '', 31)
  line.Rectangle:At(20, 452, 560, 70)

  local player = room.make('Show', panel, Engine.FilmPlayer)
  player.Film, player.Screen = film, picture
  local subtitles = player.Object:Add(Zuz.UI.SubtitlePlayer)
  subtitles.player, subtitles.text, subtitles.subtitle, subtitles.fade = player, line, words, 250
  local typed = widgets:Label(panel, 'The camp wakes up, one toy after another, and nobody is in a hurry. What a fine morning!', 27, Kit.Look.Ink, Engine.TextAlignment.UpperLeft)
  typed.Rectangle:At(40, 640, 592, 120)
  local writer = player.Object:Add(UI.TypeWriter)
  writer.player, writer.text, writer.textSpeed, writer.playTime, writer.fadeTime, writer.fadeLength = player, typed, 8, 0.5, 13.5, 1

  local time = widgets:Bar(panel, 'energy', Vector2(592, 24))
  time.Transform:At(40, 790, 592, 24)
  time:Show(0)

  local play = widgets:Button(panel, 'Play', Kit.Tone.Marigold, Vector2(280, 96), 42, 'play')
  play.Rectangle:At(40, 846, 280, 96)
  local pause = widgets:Button(panel, 'Pause', Kit.Tone.Sand, Vector2(280, 96), 36)
  pause.Rectangle:At(352, 846, 280, 96)
  play.Clicked:Add(function() player:Play() end)
  pause.Clicked:Add(function()
    if player.IsPlaying then player:Pause() else player:Resume() end
  end)
  player:Play()

  return function()
    time:Show(player.Time / film.Seconds)
    pause.Label.Content = (player.IsPlaying or player.Time >= film.Seconds) and 'Pause' or 'Go on'
  end
end

return family
