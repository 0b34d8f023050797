using Kit;

namespace Client.Phone;

/// <summary>What a phone would put over the game: short messages, and questions that slide in from below.</summary>
internal sealed class PhoneScreen
{
    private const int Height = 20;
    private const float Row = 92, Head = 168;

    /// <summary>Seconds until a question can be answered: nobody shall pay by the second of two taps.</summary>
    private const float FirstLook = 0.5f;

    private const string Question = "Phone question";

    private Asker? asker;

    /// <summary>Where a question waits for an answer.</summary>
    public static World? Of(Device device) =>
        Enumerable.Range(0, device.Worlds.Count).Select(i => device.Worlds[i]).FirstOrDefault(world => !world.IsClosed && world.Find(Question) != null);

    public void Toast(string text)
    {
        var own = NewWorld();
        using var _ = own.Use();
        var widgets = new Widgets(own.Assets);
        var pill = widgets.Show(Widgets.Canvas(own).Transform, "pill/night", "Toast");
        var label = widgets.Label(pill.Transform, text, 22, Color.White, TextAlignment.MiddleCenter);
        pill.Rectangle.Pin(0.5f, 0).Put(0, 190, Math.Min(640, ((ILayoutItem)label).AskedSize(0).Preferred + 56), 56);
        label.Rectangle.Fill(20, 0, 20, 0);
        label.Wraps = false;
        label.LeastSize = 15;
        own.Input.Wants = _ => false;
        var group = pill.Object.Add<CanvasGroup>();
        group.OpacityTo(0, 0.4f).Delay(2).OnDone(own.Close);
    }

    /// <param name="choices">What can be pressed, the first one first of all; the last one gives up.</param>
    public void Ask(string title, string text, string picture, (string Text, Action Chosen)[] choices)
    {
        // Whoever asked before must not wait for ever.
        if (asker != null) asker!.GiveUp();
        var own = NewWorld();
        var present = asker = World.Current.Create<Asker>("Asker");
        present.Question = own;
        present.Last = choices[^1].Chosen;
        using var _ = own.Use();
        var widgets = new Widgets(own.Assets);
        var canvas = Widgets.Canvas(own, Question).Transform;
        var shade = own.Create<Image>("Shade", canvas);
        shade.Color = Look.Ink.Fade(0.5f);
        shade.Rectangle.Fill();

        var height = Head + choices.Length * Row + 24;
        var sheet = widgets.Panel(canvas);
        sheet.Rectangle.Pin(0.5f, 0).Put(0, -height, 680, height);
        widgets.Cloth(sheet.Transform, title, 30, Tone.Plum).Rectangle.At(150, -30, 380, 64);
        widgets.Show(sheet.Transform, own.Assets.Get<Sprite>("portraits/" + picture), "Picture").Rectangle.At(28, 34, 120, 120);
        widgets.Label(sheet.Transform, text, 25).Rectangle.At(168, 44, 484, 100);
        for (var i = 0; i < choices.Length; i++)
        {
            var (caption, chosen) = choices[i];
            var button = widgets.Button(sheet.Transform, caption, i == 0 ? Tone.Marigold : i == choices.Length - 1 ? Tone.Sand : Tone.Player,
                new Vector2(560, 76), 28);
            button.Rectangle.At(60, Head + i * Row, 560, 76);
            button.Clicked.Add(() => present.Answer(chosen));
        }

        sheet.Rectangle.SlideTo(new Vector2(0, 28), 0.28f).Ease(Ease.BackOut);
        own.Pointers.Enabled = false;
        sheet.CallLater(() => own.Pointers.Enabled = true, FirstLook);
    }

    private static World NewWorld()
    {
        var made = new World(World.Current.Device);
        made.Device.Worlds.Add(made, Height);
        return made;
    }

    /// <summary>A question goes with the page that it belongs to.</summary>
    private sealed class Asker : Component
    {
        public World? Question;
        public Action? Last;
        private bool isAnswered;

        /// <summary>Two fingers may press two buttons at once.</summary>
        public void Answer(Action chosen)
        {
            if (isAnswered) return;
            isAnswered = true;
            Object.Destroy();
            // As on a phone, where answers come from elsewhere.
            Task.Run(chosen);
        }

        public void GiveUp()
        {
            Question!.Close();
            Answer(Last!);
        }

        protected override void OnDestroy() => Question!.Close();
    }
}
