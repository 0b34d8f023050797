/*
 * Holds the twelve levels of the rubber boy as data and turns each into a parcel. A Plan carries
 * the name, the hint and a function that furnishes a Hall; All walks the plans in order and hands
 * each to Build, which makes the Hall, lets the plan lay it out, then adds music and signs. The
 * place in the array is the level's number, and path, scenery, music and the guiding hand all
 * follow from it. Moving a plan therefore changes more than the order of play.
 */
using Toys;
using VedivavAzo;

namespace Content.ElasticGame;

/// <summary>A boy of rubber, and always another way up to a hat.</summary>
public static class ElasticLevels
{
    /// <summary>
    /// Height goes to the Hall and stays 0 except in the last plan, which gives 7.5 because its
    /// mats reach up to 10.4.
    /// </summary>
    private sealed record Plan(string Name, string Hint, Action<Hall> Lay, float Height = 0);

    private static readonly Plan[] Plans =
    [
        new("Hello, mat", "", hall =>
        {
            // In these lists the mats at x = -3.15 carry -90, those at x = 3.15 carry 90 and those
            // on the floor 0.
            hall.Mats((-3.15f, 2.75f, -90, 2.6f), (3.15f, 0.2f, 90, 2.6f), (-2.75f, -4.9f, 0, 2.5f), (2.75f, -4.9f, 0, 2.5f), (3.15f, 4.2f, 90, 1.6f));
            hall.Hat(0, 2.8f, Hats.TopHat, 0x3A2A63);
            hall.Dog(hall.Boy(0.1f, -1.7f, (-1.9f, -0.1f), (2.62f, 0.3f), (-2.35f, -4.35f), (2.35f, -4.35f)));
        }),
        new("Let go to rise", "Free his feet", hall =>
        {
            hall.Mats((-3.15f, 3.8f, -90, 1.6f), (3.15f, 3.8f, 90, 1.6f), (-3.15f, 0, -90, 1.6f), (3.15f, 0, 90, 1.6f), (0, -5.2f, 0, 2.5f));
            hall.Hat(0, 2.9f, Hats.TopHat, 0xE8473F);
            hall.Boy(0, -2.4f, (-2.6f, 0), (2.6f, 0), (-0.7f, -4.65f), (0.7f, -4.65f));
        }),
        new("Foot on the button", "Keep a foot on the button", hall =>
        {
            hall.Mats((-2, -4.9f, 0, 3.6f), (2.9f, -4.9f, 0, 2), (-3.15f, 4.2f, -90, 1.6f));
            // The mat rides from y = -1.8 to 4.6 while the button is held. One of the boy's holds,
            // (2.6, -1.7), starts right beside it, so it can carry him up.
            hall.Lift(hall.Mat(3.1f, -1.8f, 90, 1.6f), 3.1f, 4.6f, 2.5f, hall.Button(-3, -4.5f));
            hall.Hat(-0.4f, 2.3f, Hats.WizardHat, 0x5A6BE0);
            hall.Dog(hall.Boy(0.4f, -2, (-1.8f, -1), (2.6f, -1.7f), (-0.8f, -4.35f), (2.6f, -4.35f)), 0.8f);
        }),
        new("The third arm", "", hall =>
        {
            hall.Mats((-2.75f, -4.9f, 0, 2.5f), (2.2f, -4.9f, 0, 3.4f), (-3.15f, -0.6f, -90, 1.6f), (3.15f, 1.4f, 90, 2.6f), (3.15f, 4.6f, 90, 1.6f));
            // The bar lies under the hat from x = -0.2 to 2.8. The lever sends its middle to 6.5,
            // so it then begins at 5 and is clear of the way.
            hall.Lift(hall.Bar(1.3f, 2, 3), 6.5f, 2, 1.4f, hall.Lever(-2.8f, 3.4f));
            hall.Saw(-1.3f, 3.3f).Saw(-2.8f, 1.6f).Saw(-2.2f, 5);
            hall.Hat(1.6f, 2.9f, Hats.PlumedHat, 0x2F86F0);
            var boy = hall.Boy(0.3f, -2, (-2.6f, -0.6f), (2.4f, -0.6f), (-2, -4.35f), (1.4f, -4.35f));
            // Needs the boy made in the line before, because the new arm is added to his own.
            hall.SpringArm(boy, hall.Button(3.2f, -4.5f, 0xE8473F), -3.6f, -2.6f, -2.5f, -2.6f);
        }),
        new("Drawbridge", "A lever stays where it is", hall =>
        {
            hall.Mats((-2.75f, -4.9f, 0, 2.5f), (2.75f, -4.9f, 0, 2.5f), (-3.15f, 3.4f, -90, 1.6f), (3.15f, 3.4f, 90, 1.6f), (3.15f, -0.6f, 90, 1.6f));
            // The pivot is the bar's right end, 1.5 from its middle. The goal lies 1.5 straight
            // below the pivot, so the bridge makes a quarter turn and hangs down.
            hall.Swing(hall.Bar(0, 1.4f, 3), (1.5f, 1.4f), 1.5f, -0.1f, hall.Lever(-2.7f, -1.4f));
            hall.Hat(0, 2.9f, Hats.Crown, 0xFFC83D);
            hall.Dog(hall.Boy(0, -2.2f, (-1.7f, -2.6f), (2.6f, -0.6f), (-2, -4.35f), (2, -4.35f)));
        }),
        new("Wind yourself up", "Turn the wheel with one hand", hall =>
        {
            hall.Mats((-2.75f, -4.9f, 0, 2.5f), (2.75f, -4.9f, 0, 2.5f), (-3.15f, 3.6f, -90, 1.6f));
            // The mat starts at the lowest height, -1.6, and can be wound up to 3.2.
            hall.Crank(-2.4f, 0.2f, hall.Mat(2.6f, -1.6f, 0, 2), -1.6f, 3.2f).Saw(3.6f, -3.2f, 0.7f);
            hall.Hat(0.1f, 3.4f, Hats.TopHat, 0x3A2A63);
            hall.Dog(hall.Boy(0, -2, (-1.7f, -0.8f), (2.2f, -1.05f), (-2.2f, -4.35f), (2.2f, -4.35f)));
        }),
        new("Key in hand", "Catch the key for the lock", hall =>
        {
            hall.Mats((-2.75f, -4.9f, 0, 2.5f), (1.3f, -4.9f, 0, 2), (-3.15f, 3.4f, -90, 1.6f), (3.15f, 3.4f, 90, 1.6f), (3.15f, -0.4f, 90, 1.6f),
                (-3.15f, -1.4f, -90, 1.2f));
            // Key gives back the key and not the hall, so it has to come last in the chain.
            hall.Lock(-2.5f, 0.8f, hall.Bar(0, 1.6f, 4), 6.5f, 1.6f).Key(3, -4.3f);
            // The key's box ends at -4.65 and the tray's top is at -4.75, so the key drops onto
            // the tray and rides with it between the two heights.
            hall.Round(hall.Tray(3, -4.9f, 1.2f), 1, (3, -4.9f), (3, -2.4f));
            hall.Hat(0, 2.9f, Hats.Tricorn, 0x3A2A63);
            hall.Dog(hall.Boy(0, -2, (-2.6f, -1.4f), (2.6f, -0.4f), (-2, -4.35f), (1.6f, -4.35f)));
        }),
        new("Round trip", "Get on when it comes by", hall =>
        {
            hall.Mats((-2.75f, -4.9f, 0, 2.5f), (2.75f, -4.9f, 0, 2.5f), (-3.15f, 0.4f, -90, 2.6f));
            // The first point is the mat's own place, as with the other things that go round.
            hall.Round(hall.Mat(2.6f, -2, 0, 1.6f), 1.2f, (2.6f, -2), (2.6f, 4), (1, 4.8f), (1.4f, -1)).Saw(-3.3f, 3.4f);
            hall.Hat(0.4f, 2.6f, Hats.ChefHat, 0xFFFFFF);
            hall.Dog(hall.Boy(-0.2f, -2, (-2.6f, -0.4f), (1.4f, -2.6f), (-2, -4.35f), (2, -4.35f)));
        }),
        new("Return to sender", "Put the shell into the gun", hall =>
        {
            hall.Mats((-2.4f, -4.9f, 0, 3.2f), (2.75f, -4.9f, 0, 2.5f), (-3.15f, 3.6f, -90, 1.6f), (3.15f, 3.6f, 90, 1.6f), (-3.15f, -0.6f, -90, 1.6f),
                (3.15f, -0.6f, 90, 1.6f));
            // Gun and hat share x = 0 with the two planks between them, so a shell fired straight
            // up meets the planks first.
            hall.Plank(0, 1.2f, 4.2f).Plank(0, 1.8f, 4.2f).Gun(0, -4.9f).Shells(-3.2f, -4.1f);
            hall.Hat(0, 3, Hats.Bicorne, 0x2F6BE0);
            hall.Boy(0, -1.8f, (-2.6f, -0.6f), (2.6f, -0.6f), (-1.6f, -4.35f), (2, -4.35f));
        }),
        new("That mat is taken", "Somebody there hates forks", hall =>
        {
            hall.Mats((-2.75f, -4.9f, 0, 2.5f), (2.75f, -4.9f, 0, 2.5f), (-3.15f, 1.2f, -90, 3.2f), (3.15f, -0.6f, 90, 1.6f));
            hall.Mat(2.5f, 3.2f, 0, 2);
            // The troll's bubble reaches from y = 2.35 to 5.75 and so covers the mat at 3.2.
            hall.Troll(2.5f, 3.55f).Fork(-3.1f, -4.1f);
            hall.Hat(-0.2f, 2.7f, Hats.HornedHelmet, 0x9AA6C8);
            hall.Dog(hall.Boy(0, -2, (-2.6f, 0), (2.6f, -0.6f), (-1.8f, -4.35f), (2, -4.35f)));
        }),
        new("Delivery", "Bombs don't like bricks", hall =>
        {
            hall.Mats((-2.4f, -4.9f, 0, 3.2f), (2.75f, -4.9f, 0, 2.5f), (-3.15f, 3.6f, -90, 1.6f), (3.15f, 3.6f, 90, 1.6f), (-3.15f, -0.6f, -90, 1.6f),
                (3.15f, -0.6f, 90, 1.6f));
            // The lower bricks fill x from -1.4 to 1.4 and the planks go on from there to 2.8 on
            // each side, which closes the whole width below the hat.
            hall.Bricks((-0.9f, 1.3f), (0, 1.3f), (0.9f, 1.3f), (-0.5f, 1.9f), (0.5f, 1.9f)).Plank(-2.1f, 1.2f, 1.4f).Plank(2.1f, 1.2f, 1.4f)
                .Bombs(-3.2f, -4.1f);
            hall.Hat(0, 3, Hats.FuseCap, 0x2E3350);
            hall.Dog(hall.Boy(0, -1.8f, (-2.6f, -0.6f), (2.6f, -0.6f), (-1.6f, -4.35f), (2, -4.35f)));
        }),
        new("Three floors up", "Two levers for one way", hall =>
        {
            hall.Mats((-2.75f, -4.9f, 0, 2.5f), (2.75f, -4.9f, 0, 2.5f), (-3.15f, 0.8f, -90, 2.6f), (3.15f, 0.8f, 90, 2.6f), (-3.15f, 5.6f, -90, 2.6f),
                (3.15f, 5.6f, 90, 2.6f), (3.15f, 10.4f, 90, 1.6f));
            // Both levers belong to one machine, so the bar only leaves when both have been
            // flipped.
            hall.Lift(hall.Bar(0, 3.2f, 4.6f), 7, 3.2f, 1.5f, hall.Lever(-2.6f, -2), hall.Lever(2.6f, -2)).Saw(-3.3f, 8.6f);
            hall.Round(hall.Mat(-1.2f, 7, 0, 1.6f), 1, (-1.2f, 7), (-1.2f, 11.4f));
            hall.Hat(0.8f, 9.4f, Hats.Crown, 0xFFC83D);
            hall.Dog(hall.Boy(0, -2, (-1.6f, -1), (2.4f, 0), (-2, -4.35f), (2, -4.35f)));
        }, 7.5f),
    ];

    /// <summary>
    /// Parcels are made while the result is walked through. Numbers start at 1, so the first plan
    /// becomes level1.prefab.
    /// </summary>
    [Parcels]
    public static IEnumerable<Parcel> All() =>
        Plans.Select((plan, i) => Parcel.Of($"divivezeri/vedivavazo/prefab/levelcomponents/level{i + 1}.prefab", root => Build(root, plan, i + 1)));

    private static void Build(Place root, Plan plan, int number)
    {
        // Levels 1 to 4 are the factory, 5 to 8 the cave and 9 to 12 the roofs; the music changes
        // only once, at 9.
        plan.Lay(new(root, number < 5 ? "factory" : number < 9 ? "cave" : "roofs", plan.Height));
        root.Song(number < 9 ? "workshop" : "circus");
        var signs = root.Signs("Get the hat", plan.Hint, $"{number} · {plan.Name}");
        // The hand is tied to the numbers 1 and 4 and not to the plans, so it stays with the
        // number if plans are moved.
        if (number is not (1 or 4)) return;
        // Must come after Lay, which makes the button searched for here. Level 4 has one through
        // SpringArm; level 1 has none, and extendTrans is null there.
        var hand = root.Picture("skin/hint/grab", 0, 0, 104, 104).With<FingerGuide>(guide =>
            (guide.Way, guide.extendTrans) = (new(-2.4f, 5.4f, 0), root.Object.GetBelow<MButtonExtend>()?.Transform));
        hand.Part<Image>().Rectangle.Pin(0.5f, 0.5f);
        signs.With<GameSigns>(made => made.Hand = hand.Object);
    }
}
