/*
 * Checks that subtitles and typed words keep to the time of the film they belong to, through
 * pauses, hiding, copying, looping and the film's end. The constructor makes a silent film of five
 * pictures at one per second, so it lasts five seconds, and a text on a canvas. A test ties a
 * SubtitlePlayer or TypeWriter to that player and text, starts the film, steps the stage and reads
 * the text's content, opacity and enabled state. Subtitle times are in milliseconds, while the
 * film and the typewriter count in seconds.
 */
using Zuz.UI;

namespace Tests.Interface;

public sealed class FilmTests : IDisposable
{
    private readonly Stage stage = new();
    private readonly FilmPlayer player;
    private readonly Text text;

    public FilmTests()
    {
        player = stage.World.Create<FilmPlayer>("Film");
        player.Film = new() { Pictures = [new(), new(), new(), new(), new()], PicturesPerSecond = 1 };
        text = stage.World.Create<Text>("Text", stage.World.Create<Canvas>("Canvas").Transform);
    }

    public void Dispose() => stage.Dispose();

    /// <summary>
    /// Fills in the fields on a template before instantiating it in the stage's world, so the
    /// component has its text and player from the moment it comes to life. Tests that call
    /// Object.Add on the player set the fields on a component that lives already.
    /// </summary>
    private T Add<T>(Action<T> prepare) where T : Component
    {
        var template = new SceneObject("Words").Add<T>();
        prepare(template);
        return stage.World.Instantiate(template.Object).Get<T>()!;
    }

    [Fact]
    public void AfterALongFrameThePicturesAreWhereTheSoundIs()
    {
        // 5000 samples at 1000 per second on one channel last five seconds, as long as the
        // pictures.
        player.Film!.Sound = new() { Rate = 1000, Channels = 1, Samples = new short[5000] };
        player.Play();
        stage.Seconds(1);
        // One single step of 0.7 seconds, unlike the run before it. The film must still land at
        // 1.7, neither losing nor repeating part of the long frame.
        stage.World.Step(0.7f);
        Assert.Equal(1.7, player.Time, 2);
    }

    [Fact]
    public void AFilmThatWasHiddenGoesOnWithItsSoundAndWords()
    {
        player.Film!.Sound = new() { Rate = 1000, Channels = 1, Samples = new short[5000] };
        var subtitles = player.Object.Add<SubtitlePlayer>();
        subtitles.text = text;
        subtitles.player = player;
        subtitles.subtitle = new()
        {
            data =
            [
                new() { end = 700, text = "One" }, new() { start = 700, end = 1500, text = "Two" },
                new() { start = 1500, end = 4000, text = "Three" },
            ],
        };
        var writer = player.Object.Add<UI.TypeWriter>();
        writer.text = stage.World.Create<Text>("Typed", text.Transform.Parent);
        writer.text.Content = "0123456789";
        writer.player = player;
        writer.textSpeed = 1.5f;
        writer.fadeTime = 3;
        player.Play();
        stage.Seconds(1);
        var typed = writer.text.Content;
        player.Object.SetActive(false);
        stage.Seconds(1);
        player.Object.SetActive(true);
        player.Resume();
        stage.Frames();
        // The film stood at one second when it was hidden, within the line from 700 to 1500. The
        // hidden second must not count: the same line and the same number of typed characters are
        // there after resuming.
        Assert.Equal(("Two", 1, typed), (text.Content, text.Opacity, writer.text.Content));
        stage.Seconds(1);
        // One second before hiding and one after it make two, for the sound as for the words; line
        // three began at 1500.
        Assert.Equal(2, player.Object.Get<SoundSource>()!.Time, 0.05f);
        Assert.Equal(("Three", "0123456789"), (text.Content, writer.text.Content));
        stage.Seconds(1.2f);
        // By now the film is at about 3.2 seconds, past the fade time of 3.
        Assert.False(writer.text.Enabled);
    }

    [Fact]
    public void TypingGoesByTheFilmAndRestsWithIt()
    {
        text.Content = "0123456789";
        Add<UI.TypeWriter>(writer =>
        {
            writer.text = text;
            writer.player = player;
            writer.textSpeed = 1;
            writer.playTime = 0.5f;
            writer.fadeTime = 3;
            writer.fadeLength = 1;
        });
        player.Play();
        stage.Seconds(0.4f);
        // At 0.4 seconds playTime has not come, so the text, though filled beforehand, must be
        // empty.
        Assert.Equal("", text.Content);
        stage.Seconds(0.7f);
        var typed = text.Content.Length;
        // At 1.1 seconds typing has run for 0.6 since playTime, so about six of the ten characters
        // are expected; the range allows for frame steps.
        Assert.InRange(typed, 4, 7);
        player.Pause();
        stage.Seconds(1);
        Assert.Equal(typed, text.Content.Length);
        player.Resume();
        stage.Seconds(1.5f);
        // The paused second does not count, so the film is at 2.6: typing is complete and the fade
        // at 3 has not begun.
        Assert.Equal(("0123456789", 1), (text.Content, text.Opacity));
        stage.Seconds(0.9f);
        // About 3.5 seconds, the middle of a fade that runs from 3 to 4.
        Assert.InRange(text.Opacity, 0.2f, 0.8f);
        stage.Seconds(1);
        Assert.False(text.Enabled);
    }

    [Fact]
    public void ACopyOfAPageThatIsTypingTypesAllOfIt()
    {
        text.Content = "0123456789";
        // The text must lie below the player to be copied along with it; the copy then types into
        // its own text.
        text.Transform.SetParent(player.Transform);
        var writer = player.Object.Add<UI.TypeWriter>();
        writer.text = text;
        writer.player = player;
        writer.textSpeed = 1;
        writer.fadeTime = 4;
        player.Play();
        stage.Seconds(0.5f);
        // At this moment the text holds just part of its words. The copy has to type the whole
        // content and not take the half-typed state for all there is.
        var copy = stage.World.Instantiate(player);
        copy.Play();
        stage.Seconds(1.5f);
        Assert.Equal("0123456789", copy.GetBelow<Text>()!.Content);
    }

    [Fact]
    public void ACopyOfAPageGoesOnWithAFilmThatPlaysElsewhere()
    {
        var page = stage.World.Create("Page", text.Transform.Parent);
        text.Transform.SetParent(page.Transform);
        var subtitles = page.Add<SubtitlePlayer>();
        subtitles.text = text;
        subtitles.player = player;
        subtitles.subtitle = new() { data = [new() { end = 1500, text = "One" }, new() { start = 1500, end = 2500, text = "Two" }] };
        player.Play();
        stage.Seconds(1);
        // The player is outside the page, so the copy follows the same running film and is never
        // started itself. At two seconds it must show the line from 1500 to 2500, and at three
        // nothing.
        var copy = stage.World.Instantiate(page, page.Transform.Parent).GetBelow<Text>()!;
        stage.Seconds(1);
        Assert.Equal("Two", copy.Content);
        stage.Seconds(1);
        Assert.Equal("", copy.Content);
    }

    /// <summary>As scripts do it.</summary>
    [Fact]
    public void WordsHearAFilmThatTheyGetWhenTheyLiveAlready()
    {
        var subtitles = player.Object.Add<SubtitlePlayer>();
        subtitles.text = text;
        subtitles.player = player;
        subtitles.subtitle = new() { data = [new() { start = 0, end = 4000, text = "One" }] };
        var writer = player.Object.Add<UI.TypeWriter>();
        writer.text = stage.World.Create<Text>("Typed", text.Transform.Parent);
        writer.text.Content = "Two";
        writer.player = player;
        // Later than the film's five seconds, so fading cannot disturb the checks.
        writer.fadeTime = 9;
        player.Play();
        stage.Seconds(0.5f);
        Assert.Equal(("One", "Two"), (text.Content, writer.text.Content));
        // Starting a film that is already playing must leave the words working as after the first
        // start.
        player.Play();
        stage.Seconds(0.5f);
        Assert.Equal(("One", "Two"), (text.Content, writer.text.Content));
        var next = stage.World.Create<FilmPlayer>("Next");
        next.Film = player.Film;
        // The player is exchanged on a living component, which must then follow the new film's
        // start.
        subtitles.player = next;
        subtitles.subtitle = new() { data = [new() { end = 4000, text = "Three" }] };
        next.Play();
        stage.Seconds(0.5f);
        Assert.Equal("Three", text.Content);
    }

    [Fact]
    public void TypedWordsShowNoHalfEmojiAndNoHalfTag()
    {
        text.Content = "<b>A</b>😀!";
        Add<UI.TypeWriter>(writer =>
        {
            writer.text = text;
            writer.player = player;
            writer.textSpeed = 1;
            writer.fadeTime = 9;
        });
        player.Play();
        var seen = new HashSet<string>();
        // Looks after each frame, so that every intermediate state is caught; the set keeps each
        // one once.
        while (player.Time < 2)
        {
            stage.Frames();
            seen.Add(text.Content);
        }

        // A tag appears in one step, as does the emoji, which takes two chars in a C# string and
        // would be broken if cut between them.
        Assert.Equal(["", "<b>", "<b>A", "<b>A</b>", "<b>A</b>😀", "<b>A</b>😀!"], seen);
    }

    [Fact]
    public void AFilmGoesRoundAlsoWhenAScriptFailsAtItsEnd()
    {
        player.Loops = true;
        player.Ended += _ => throw new InvalidOperationException("A script fails.");
        player.Play();
        // One second more than the film lasts, so the failing handler has run and the second round
        // must be under way.
        stage.Seconds(6);
        Assert.True(player.IsPlaying);
    }

    [Fact]
    public void WordsThatFadeWhenTheFilmEndsDoNotStay()
    {
        text.Content = "The end";
        Add<UI.TypeWriter>(writer =>
        {
            writer.text = text;
            writer.player = player;
            writer.fadeTime = 4.5f;
            writer.fadeLength = 1;
        });
        player.Play();
        stage.Until(() => !player.IsPlaying);
        // The fade runs from 4.5 to 5.5 but the film ends at 5, so the text is about half faded
        // here.
        Assert.InRange(text.Opacity, 0.3f, 0.7f);
        // The film's time has stopped, yet the fade must run on: 0.7 seconds cover the half second
        // that was left.
        stage.Seconds(0.7f);
        Assert.False(text.Enabled);
    }

    /// <summary>Four pictures of 3.3 seconds make a film that is a little shorter than 13.2.</summary>
    [Fact]
    public void TheLastLineGoesWithTheFilm()
    {
        player.Film = new() { Pictures = [null, null, null, null], PicturesPerSecond = 1 / 3.3f };
        var subtitles = player.Object.Add<SubtitlePlayer>();
        subtitles.text = text;
        subtitles.player = player;
        subtitles.subtitle = new() { data = [new() { start = 10000, end = 13200, text = "The end" }] };
        player.Play();
        stage.Until(() => !player.IsPlaying);
        // The film's time never reaches 13200, so the line's own end cannot clear it; the end of
        // the film has to.
        stage.Frames(2);
        Assert.Equal("", text.Content);
    }

    [Fact]
    public void LinesComeAndGoInTime()
    {
        var lines = new SubtitleData
        {
            data =
            [
                new() { start = 0, end = 800, text = "At once" }, new() { start = 1000, end = 2000, text = "One" },
                new() { start = 2000, end = 3000, text = "Two" },
            ],
        };
        Add<SubtitlePlayer>(subtitles =>
        {
            subtitles.text = text;
            subtitles.player = player;
            subtitles.subtitle = lines;
        });
        player.Play();
        stage.Until(() => player.Time >= 0.4f);
        Assert.Equal(("At once", 1), (text.Content, text.Opacity));
        var seen = new List<(float Time, string Text, float Opacity)>();
        // Samples at 0.95, 1.45, 1.95, 2.45 and 2.95 seconds. The first falls in the gap between
        // 800 and 1000, where no text may show.
        for (var time = 0.95f; time < 3.2f; time += 0.5f)
        {
            stage.Until(() => player.Time >= time);
            seen.Add((time, text.Content, text.Opacity));
        }

        Assert.Equal(["", "One", "One", "Two", "Two"], seen.Select(moment => moment.Text));
        Assert.Equal(1, seen[1].Opacity);
        // At 1.95 the line has 0.05 seconds left and is already fading, while at 1.45 it was still
        // at full opacity.
        Assert.InRange(seen[2].Opacity, 0.2f, 0.9f);
        stage.Seconds(1);
        Assert.Equal("", text.Content);
    }
}
