namespace Content.DuelGame;

/// <param name="Hint">Only for what is new and cannot be guessed.</param>
internal sealed record DuelBout(DuelView View, string Hint, Action<DuelSite> Build)
{
    /// <summary>It tells what one should find out, so it only comes when one does not.</summary>
    public bool IsHintLate { get; init; }

    /// <summary>Where on the screen a hand shows what to do.</summary>
    public (float X, float Y)? Tap { get; init; }

    /// <summary>Farther aside where he would hide somebody.</summary>
    public float HeroX { get; init; } = -0.8f;

    private const string Musketeer = "musketeer", Trooper = "star trooper";

    /// <summary>By their numbers in the table of levels, from 1.</summary>
    public static readonly DuelBout[] All =
    [
        // A first duel; high and low.
        new(DuelView.Island, "", site => site.Foe(Musketeer, 0.9f, 2.2f, 5)) { Tap = (440, 630) },
        new(DuelView.Island, "", site => site.Foe(Trooper, -1.4f, 3.6f, 7)),
        new(DuelView.Island, "", site =>
        {
            site.Foe(Musketeer, -0.6f, 1.6f, 5.4f);
            site.Foe(Trooper, 1.2f, 4.2f, 8);
        }) { HeroX = -1.4f },
        new(DuelView.Island, "", site =>
        {
            site.Foe(Trooper, -1.5f, 1.6f, 5);
            site.Foe(Musketeer, 1.7f, 3.4f, 7);
        }) { HeroX = 0.1f },

        // Bricks take two bullets.
        new(DuelView.Island, "Bricks break at the second shot", site =>
        {
            site.Foe(Musketeer, 0.9f, 2.2f, 7);
            site.Bricks(0.9f, 2.2f, 5);
        }),
        new(DuelView.Island, "", site =>
        {
            site.Foe(Trooper, -1.5f, 3, 7);
            site.Foe(Musketeer, 1.6f, 1.8f, 7);
            site.Bricks(1.6f, 1.8f, 5);
        }),

        // Who hides from bullets does not hide from barrels.
        new(DuelView.Harbour, "Bars stop bullets. Barrels don't.", site =>
        {
            site.Foe(Trooper, -1.7f, 2, 6);
            site.Foe(Musketeer, 1.1f, 2, 7.4f);
            site.Bars(1.1f, 2, 5.4f);
            site.Keg(2.8f, 2, 6.6f);
        }),
        new(DuelView.Harbour, "Shoot the barrel", site =>
        {
            site.Foe(Musketeer, 1.9f, 3.2f, 7);
            site.Guard(-1.6f, 2, 6.4f);
            site.Keg(-0.2f, 2, 7);
        }) { IsHintLate = true },

        // A bat gives bullets back.
        new(DuelView.Island, "Tap when the ball is near", site =>
        {
            site.Ball = ("golf ball", 0.55f);
            site.Foe(Musketeer, 0.9f, 2, 6);
        }),
        new(DuelView.Island, "", site =>
        {
            site.Ball = ("golf ball", 0.55f);
            site.Foe(Trooper, -1.6f, 2.8f, 6.6f);
            site.Foe(Musketeer, 1.6f, 1.8f, 6);
        }),

        // A hail of bullets; it even pushes a shield over. Bars still stop them all.
        new(DuelView.Volcano, "Hold to go on shooting", site =>
        {
            site.Foe(Musketeer, -2.2f, 2.6f, 7);
            site.Foe(Trooper, -0.6f, 1.4f, 5.4f);
            site.Foe(Musketeer, 0.8f, 3.8f, 8);
            site.Foe(Trooper, 2.2f, 2, 6.4f);
        }),
        new(DuelView.Volcano, "Hold to push him off", site =>
        {
            site.Foe(Trooper, 1.1f, 2, 7.4f);
            site.Bars(1.1f, 2, 5.4f);
            site.Keg(2.8f, 2, 6.6f);
            site.Guard(-1.2f, 1.8f, 5.4f);
        }) { IsHintLate = true },

        // Rubber shows the way round a corner, and behind a shield.
        new(DuelView.Harbour, "Rubber throws bullets back", site =>
        {
            site.Foe(Trooper, 0.4f, 3.9f, 9.4f);
            site.Foe(Musketeer, -1.3f, 2, 7.4f);
            site.Bars(-1.3f, 2, 5.4f);
            site.Rubber(2, 2, 7.4f, 232);
        }),
        new(DuelView.Harbour, "Round the shield, by the rubber", site =>
        {
            site.Foe(Musketeer, 0.3f, 4.4f, 10);
            site.Guard(1.3f, 2, 7.4f);
            site.Rubber(-1.9f, 2, 7.2f, 128);
        }) { IsHintLate = true },

        // Whoever rides must be shot at where he will be.
        new(DuelView.Ice, "Aim where he will be", site =>
        {
            site.Rider(Musketeer, 0, 6.4f, 2.3f, 4);
            site.Bars(-1.9f, 0.8f, 4.4f);
            site.Bars(1.9f, 0.8f, 4.4f);
        }),
        new(DuelView.Ice, "", site =>
        {
            site.Rider(Trooper, 0, 6, 2.2f, 4.6f);
            site.Rider(Musketeer, 0, 9, -2.6f, 5.4f);
        }),

        // One barrel lights the next, and throws people forwards.
        new(DuelView.Volcano, "Shoot a barrel", site =>
        {
            site.Foe(Trooper, 2.4f, 3.8f, 9.4f);
            site.Keg(-2.3f, 1.8f, 7.6f);
            site.Guard(-1.2f, 1.8f, 6.4f);
            site.Keg(-0.2f, 1.8f, 8);
            site.Guard(0.9f, 1.8f, 6.6f);
        }) { IsHintLate = true },
        new(DuelView.Volcano, "Shoot a barrel", site =>
        {
            site.Foe(Musketeer, 0, 4.4f, 10.4f);
            site.Keg(2.6f, 2, 7.4f);
            site.Guard(1.4f, 2, 6);
            site.Keg(0.6f, 2, 7.9f);
            site.Guard(-0.3f, 2, 6.2f);
            site.Keg(-1.4f, 2, 7.9f);
            site.Guard(-2.2f, 2, 6.4f);
        }) { IsHintLate = true },

        // A gun that kicks: whoever does not wait falls himself.
        new(DuelView.Night, "It kicks: stand firm before shooting", site =>
        {
            site.Foe(Musketeer, -1.4f, 2.2f, 7);
            site.Bricks(-1.4f, 2.2f, 5);
            site.Foe(Trooper, 1.4f, 2.2f, 7);
            site.Bricks(1.4f, 2.2f, 5);
        }),
        new(DuelView.Night, "Shoot the barrel", site =>
        {
            site.Rider(Trooper, 0, 5.4f, 2, 5);
            site.Guard(1.4f, 3, 8);
            site.Keg(0, 3, 8);
        }) { IsHintLate = true },
        new(DuelView.Night, "Shoot the barrel", site =>
        {
            site.Foe(Musketeer, -1.8f, 3.8f, 8);
            site.Guard(-0.4f, 1.8f, 6);
            site.Keg(0.4f, 1.8f, 7.6f);
            site.Boss(1.7f, 2.4f, 7);
        }) { IsHintLate = true },
    ];
}
