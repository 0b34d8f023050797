namespace Skin;

/// <summary>Signs of what a hero feels, small enough for the corner of a card. What helps is green, what hurts is red.</summary>
internal static class States
{
    private const float Size = 34;

    [Pictures]
    public static IEnumerable<Picture> All =>
    [
        State("guarded", Icons.ArmorUp, Tone.Good),
        State("brave", Icons.AttackUp, Tone.Good),
        State("lucky", Icons.Luck, Tone.Good),
        State("cosy", Icons.Heal, Tone.Good),
        State("dented", Icons.ArmorDown, Tone.Enemy),
        State("meek", Icons.AttackDown, Tone.Enemy),
        State("slow", Icons.Slow, Tone.Enemy),
        State("hot", Icons.Fire, Tone.Enemy),
        State("queasy", Icons.Poison, Tone.Enemy),
        State("dizzy", Icons.Stun, Tone.Enemy),
        State("silent", Icons.Silence, Tone.Enemy),
        State("asleep", Icons.Sleep, Tone.Plum),
        State("frozen", Icons.Ice, Tone.Night),
        State("hidden", Icons.EyeOff, Tone.Night),
        State("loud", Icons.Target, Tone.Marigold),
        new("state/critical", 112, 44, (canvas, frame) =>
        {
            canvas.Box(frame.Lower(4), 14, Ink.Opacity(.3f).Soft(8));
            canvas.Box(frame, 14, Tone.Enemy.Lip);
            canvas.Box(frame.Trim(bottom: 5), 14, Brush.Down(Tone.Enemy.Face.Lighter(.15f), Tone.Enemy.Face));
            canvas.Write("CRIT", frame.MidX, frame.MidY - 2, new TextStyle(27).On(Tone.Enemy));
        })
        { Overhang = new(10, 6, 10, 14) },
    ];

    private static Picture State(string name, Shape sign, Tone tone) => Picture.Centered("state/" + name, Size, Size, canvas =>
    {
        canvas.Box(new(-Size / 2, -Size / 2, Size / 2, Size / 2), 11, Ink);
        canvas.Box(new(2.4f - Size / 2, 2.4f - Size / 2, Size / 2 - 2.4f, Size / 2 - 2.4f), 9, tone.Face);
        canvas.Sign(sign, 0, 0, 21, White);
    });
}
