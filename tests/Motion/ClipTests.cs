/*
 * Checks how clips write curves into the objects below their root, and how a ClipPlayer runs them:
 * events, loops, fades, copies and long running times. The constructor builds toy, body and arm,
 * one below the other, so a track can reach the arm by its path or by its name alone. Some tests
 * pose the toy directly with Sample at a chosen time. The others let a player run on the stage and
 * then read the arm, or the calls that Lamp has recorded.
 */
namespace Tests.Motion;

public sealed class ClipTests : IDisposable
{
    private readonly Stage stage = new();
    private readonly SceneObject toy;
    private readonly Transform arm;

    public ClipTests()
    {
        toy = stage.World.Create("Toy");
        arm = stage.World.Create("arm", stage.World.Create("body", toy.Transform).Transform).Transform;
    }

    public void Dispose() => stage.Dispose();

    public enum Mood { Calm, Angry }

    public sealed class Lamp : Component
    {
        public float Glow;
        public Mood Mood;
        public Material? Paint;
        public readonly List<string> Heard = [];
        /// <summary>
        /// A track can name this private field, yet the value goes through the property, which
        /// counts the changes.
        /// </summary>
        [Stored] private Color color = Color.White;
        public int Changes;

        public Color Color
        {
            get => color;
            set => (color, Changes) = (value, Changes + 1);
        }

        /// <summary>
        /// The events of a clip call these private methods by name and hand over what the parameter
        /// asks for: nothing, the number, the text or the event itself.
        /// </summary>
        private void OnFlip() => Heard.Add("flip");
        private void OnKey(int number) => Heard.Add($"key {number}");
        private void OnWord(string text) => Heard.Add(text);
        private void OnEvent(ClipEvent item) => Heard.Add($"at {item.Time}");
        public void Restart() => Get<ClipPlayer>()!.Play();
    }

    [Fact]
    public void MovesAnyStoredValueOfAnyObjectBelow()
    {
        var lamp = arm.Object.Add<Lamp>();
        var red = new Material();
        var blue = new Material();
        // A track takes a curve for each component in order, and a null leaves that component
        // alone. At 0.5 X is 1 while Y keeps its 5, and the fourth curve sets only the alpha. The
        // track for nobody finds no object and is passed over.
        var clip = new Clip("all", 1)
            .Add("body/arm", "Position", Curve.Linear((0, 0), (1, 2)))
            .Add("arm", "Turn", null, Curve.Linear((0, 0), (1, 180)))
            .Add("arm", "Lamp.glow", Curve.Linear((0, 1), (1, 3)))
            .Add("arm", "Lamp.Mood", Curve.Steps((0, 0), (0.5f, 1)))
            .Add("arm", "Lamp.color", null, null, null, Curve.Linear((0, 1), (1, 0)))
            .Add("body", "Active", Curve.Steps((0, 1), (0.9f, 0)))
            .Add("nobody", "Scale", Curve.Constant(0));
        // The curve gives an index into Things: 0 is red, and 1, from 0.5 on, is blue.
        clip.Tracks.Add(new("arm", "Lamp.Paint", Curve.Steps((0, 0), (0.5f, 1))) { Things = [red, blue] });

        arm.LocalPosition = new(0, 5, 0);
        clip.Sample(toy, 0.5f);
        Assert.Equal(new(1, 5, 0), arm.LocalPosition);
        Assert.Equal(90, arm.LocalEuler.Y, 0.01f);
        Assert.Equal((2, Mood.Angry, blue), (lamp.Glow, lamp.Mood, lamp.Paint));
        Assert.Equal(new Color(1, 1, 1, 0.5f), lamp.Color);
        // Four components of a colour are written by one call of the setter.
        Assert.Equal(1, lamp.Changes);
        Assert.True(arm.Object.IsActive);
        // A clip that does not loop stays at its end, so 7 counts as 1. The body is switched off
        // there, and the arm with it.
        clip.Sample(toy, 7);
        Assert.False(arm.Object.IsActive);
    }

    [Fact]
    public void TracksCanStartFromRest()
    {
        arm.LocalPosition = new(3, 0, 0);
        arm.LocalScale = new(2);
        var clip = new Clip("hop", 1, true);
        clip.Tracks.Add(new("arm", "Position", Curve.Linear((0, 0), (1, 1))) { Rest = Curve.Constant(1) });
        clip.Tracks.Add(new("arm", "Scale", Curve.Constant(1.5f), Curve.Constant(1)) { IsFactor = true });
        // Every sample starts from the remembered rest and not from the last result: 3 + 0.5 stays
        // 3.5 and 2 * 1.5 stays 3. Added up, three samples would give 4.5.
        for (var i = 0; i < 3; i++) clip.Sample(toy, 0.5f);
        Assert.Equal(3.5f, arm.LocalPosition.X);
        Assert.Equal(new(3, 2, 2), arm.LocalScale);
    }

    [Fact]
    public void CallsMethodsOnceEachInOrderWithWhatTheyTake()
    {
        var lamp = toy.Add<Lamp>();
        // Added out of order, but called by time. The events at 0 and at the very end must not be
        // missed.
        var clip = new Clip("calls", 0.5f).AddEvent(0.5f, "OnWord", 0, "end").AddEvent(0, "OnFlip").AddEvent(0.2f, "OnKey", 7).AddEvent(0.3f, "OnEvent");
        var player = toy.Add<ClipPlayer>();
        player.Play(clip);
        Assert.True(player.IsPlaying);
        stage.Seconds(1);
        Assert.False(player.IsPlaying);
        Assert.Equal(["flip", "key 7", "at 0.3", "end"], lamp.Heard);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(-1)]
    public void LoopsCallThemInEveryTurn(float speed)
    {
        var lamp = toy.Add<Lamp>();
        var player = toy.Add<ClipPlayer>();
        player.Speed = speed;
        // In 1.1 seconds a clip of 0.25 makes 4.4 turns, so each event is due 4 or 5 times. The
        // one at 0.25 lies on the seam between two turns, where it could easily be lost or called
        // twice.
        player.Play(new Clip("loop", 0.25f, true).AddEvent(0.1f, "OnFlip").AddEvent(0.25f, "OnKey"));
        stage.Seconds(1.1f);
        Assert.InRange(lamp.Heard.Count(word => word == "flip"), 4, 5);
        Assert.InRange(lamp.Heard.Count(word => word == "key 0"), 4, 5);
    }

    [Fact]
    public void AnEventMayPlayItsClipAgainOrDestroyItsObject()
    {
        toy.Add<Lamp>();
        var player = toy.Add<ClipPlayer>();
        // The event at the end plays the clip again from within the player's own step, so the
        // player must not stop itself afterwards.
        player.Play(new Clip("again", 0.1f).AddEvent(0.1f, "Restart"));
        stage.Seconds(0.5f);
        Assert.True(player.IsPlaying);
        // Both events are due at the same time, and the first destroys the player that is calling
        // them.
        player.Play(new Clip("last", 0.1f).AddEvent(0.05f, "DestroyNow").AddEvent(0.05f, "OnFlip"));
        stage.Seconds(0.2f);
        Assert.True(player.IsDestroyed);
    }

    [Fact]
    public void BlendsFromWhereEverythingIs()
    {
        var player = toy.Add<ClipPlayer>();
        player.Play(new Clip("up", 1, true).Add("arm", "Position", null, Curve.Constant(4)));
        stage.Frames(2);
        // The new clip has no curve for Y, so Y fades back to its rest: halfway X is 1 and Y is 2,
        // and at the end they are 2 and 0.
        player.Play(new Clip("aside", 1, true).Add("arm", "Position", Curve.Constant(2)), 0.5f);
        stage.Seconds(0.25f);
        Assert.Equal(1, arm.LocalPosition.X, 0.1f);
        Assert.Equal(2, arm.LocalPosition.Y, 0.1f);
        stage.Seconds(0.3f);
        Assert.Equal(new(2, 0, 0), arm.LocalPosition);
    }

    /// <summary>Its arms would stay raised, or its legs as long as they were in that step.</summary>
    [Fact]
    public void TheCopyOfWhoMovesIsAtRestWhereTheFirstIs()
    {
        var player = toy.Add<ClipPlayer>();
        player.Play(new Clip("up", 1, true).Add("", "Position", Curve.Constant(3)).Add("arm", "Position", null, Curve.Constant(4)));
        stage.Frames(2);
        // The arm is copied while it is raised to 4, yet the copy must return to Y 0 once its own
        // clip leaves Y alone. The place given here has to hold as well.
        var copy = stage.World.Instantiate(player, new Vector3(7, 0, 0));
        copy.Play(new Clip("aside", 1, true).Add("arm", "Position", Curve.Constant(2)));
        stage.Frames(2);
        Assert.Equal((new(7, 0, 0), new(2, 0, 0)), (copy.Transform.Position, copy.Transform[0][0].LocalPosition));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(8)]
    [InlineData(300)]
    public void LoopsKeepTheirPaceHoweverManyHoursTheyRun(float hours)
    {
        var clip = new Clip("walk", 1, true).Add("arm", "Position", Curve.Linear((0, 0), (1, 1)));
        var player = toy.Add<ClipPlayer>();
        player.Play(clip);
        // 300 hours are 1080000 seconds, where neighbouring floats lie 0.125 apart. Short frames
        // added to such a float would be rounded away, and the pose is checked to 0.001.
        player.Time = hours * 3600;
        var other = stage.World.Instantiate(toy);
        // Without its player the copy is moved by the animator alone. The clip lasts 1 second, so
        // progress in turns equals seconds.
        other.Get<ClipPlayer>()!.DestroyNow();
        var animator = other.Add<Animator>();
        animator.Controller = new() { States = [new("walk", clip)] };
        animator.Play("walk", hours * 3600);
        stage.Seconds(0.5f);
        Assert.Equal(0.5f, arm.LocalPosition.X, 0.001f);
        Assert.Equal(0.5f, other.Transform.FindDeep("arm")!.LocalPosition.X, 0.001f);
        Assert.Equal(hours * 3600 + 0.5f, animator.Progress, 0.1f);
        Assert.Equal(hours * 3600 + 0.5f, player.Time, 0.1f);
    }

    public sealed class Waver : Component
    {
        protected override void OnEnable() =>
            GetAbove<ClipPlayer>()!.Play(new Clip("wave", 1, true).Add("arm", "Scale", Curve.Constant(2)));
    }

    [Fact]
    public void AClipMayWakeSomebodyWhoPlaysAnother()
    {
        using var log = new LogProbe();
        // Switched off before Waver is added, so that its OnEnable waits until the clip shows the
        // arm. It then calls Play on the very player that is just applying its tracks.
        arm.Object.SetActive(false);
        arm.Object.Add<Waver>();
        toy.Add<ClipPlayer>().Play(new Clip("show", 1).Add("arm", "Active", Curve.Constant(1)));
        stage.Frames(2);
        Assert.Empty(log.Texts);
        Assert.Equal(2, arm.LocalScale.X);
    }
}
