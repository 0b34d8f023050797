/*
 * Builds the props that stand on the upper lawn, the template of the coin, and the floor with its
 * gathering point. A prop starts in Prop, which makes a holder, a "Body" below it and a box to
 * hit, and ends in Teach, which turns a list of clips into an animator. The clips find what they
 * turn by name, so "Body" and the arrow names tie Prop, the toys and the clips together. A
 * trigger's text serves as parameter, condition and state at once, so whoever sets it must use the
 * very same words.
 */
using Curbline;
using Curbline.Gourdle;

namespace Content.CarparkGame;

/// <summary>What stands beside the lot and answers to a tap, and the coins that fall on it.</summary>
internal static class CarParkProps
{
    private const string Rest = "Rest";

    public static void AddTrafficLight(Place lawn, float x, float z)
    {
        var light = Prop(lawn, "Traffic light", "traffic light", x, z, out var toy);
        light.With<TrafficLight>(all =>
        {
            // Lamp looks for a part of this name in the toy itself, so a toy without red, yellow
            // and green parts cannot be used here.
            all.topColoredLight = Lamp("red");
            all.middleColoredLight = Lamp("yellow");
            all.bottomColoredLight = Lamp("green");
        });
        Teach(light, [("Slight Rotation Trigger", Sway(4, 1.6f), true), ("Tap Rotation Trigger", Sway(16, 1.8f), true)]);

        SceneObject Lamp(string color) => toy.Object.Transform.Find(color)!.Object;
    }

    public static void AddArrowSign(Place lawn, float x, float z)
    {
        var sign = Prop(lawn, "Arrow sign", "arrow sign", x, z, out _).With<ArrowSign>();
        // Spins are whole turns, 360 or three times that, so an arrow ends where it began and
        // going back to Rest shows no jump.
        Teach(sign,
        [
            ("Bottom Arrow Trigger", Spin("bottom", 360, 1), true), ("Middle Arrow Trigger", Spin("middle", -360, 1), true),
            ("Top Arrow First Trigger", Spin("top", 360, 1.8f), true), ("Top Arrow Second Trigger", Spin("top", -360, 0.9f), true),
            ("Top Arrow Third Trigger", Spin("top", 360, 0.9f), true), ("Top Arrow Fourth Trigger", Spin("top", 1080, 1.8f), true),
        ]);
    }

    public static void AddBuildingSign(Place lawn, float x, float z)
    {
        var sign = Prop(lawn, "Building sign", "warning sign", x, z, out _);
        var dust = sign.Group("Dust").Hidden().At(0, 0.3f, -1.6f).With<DelayedObjectDisabler>(gone => gone.delay = 1.2f);
        dust.Put("effects/dust").Sized(1.8f);
        sign.With<BuildingSign>(all => all.dust = dust.Object);
        // Falls to -88 degrees in 0.4 seconds, bounces up to -74, drops again and stays at -86.
        var fall = new Clip("Fall", 0.9f).Add("Body", "Turn", Curve.Flat((0, 0), (0.4f, -88), (0.6f, -74), (0.78f, -88), (0.9f, -86)));
        // With false there is no way back to Rest, so the sign stays down once it has fallen.
        Teach(sign, [("Has Fallen Trigger", fall, false)]);
    }

    /// <summary>Coins to rain, the ground they fall on, and where they are counted.</summary>
    public static PoolSettings Coins(Place templates)
    {
        var coin = templates.Group("Coin").With<Coin>();
        coin.Put("toys/coin").At(0, -0.5f, 0);
        coin.With<SphereCollider>(ball => ball.Radius = 0.45f).With<Body3D>();
        return new("coins", coin.Object, 20, willGrow: true);
    }

    public static Collider AddFloor(Place land, float far)
    {
        // The box is 2 high with its middle at -1, so its top is level with the lot at 0.
        land.Group("Floor").Box(new(2 * far, 2, 2 * far), new(0, -1, 0)).Object.Tag = "Floor";
        var gather = land.Group("Gather").Hidden().With<SphereCollider>(ball => (ball.Radius, ball.IsTrigger) = (1.2f, true)).Object;
        gather.Tag = "CoinsGatherPoint";
        return gather.Get<SphereCollider>()!;
    }

    private static Place Prop(Place lawn, string name, string toy, float x, float z, out Place body)
    {
        // Lawns are turned; what stands on them looks at the player.
        var prop = lawn.Group(name).At(x, 0.03f, z);
        prop.Object.Layer = UITouchHandler.EnvironmentLayer;
        // The half turn sits on the second axis of "Body"; Sway and the fall give no curve for
        // that axis.
        body = prop.Group("Body").Sized(1.35f).Turned(180).Put($"toys/{toy}");
        // The box belongs to the holder and not to "Body", so it stays upright while the body
        // sways or falls.
        return prop.Box(new(2, 3.6f, 1.6f), new(0, 1.8f, 0));
    }

    /// <param name="tricks">What sets each off, and whether it ends as it began.</param>
    private static void Teach(Place prop, (string Trigger, Clip Clip, bool Ends)[] tricks)
    {
        var all = new AnimatorController { Name = prop.Object.Name };
        all.Parameters.AddRange(tricks.Select(trick => new AnimatorParameter(trick.Trigger, ParameterKind.Trigger)));
        all.States.Add(new(Rest, null, [.. tricks.Select(trick => new AnimatorTransition(trick.Trigger, new Condition(trick.Trigger)))]));
        all.States.AddRange(tricks.Select(trick => new AnimatorState(trick.Trigger, trick.Clip, trick.Ends ? [AnimatorTransition.AtEnd(Rest)] : [])));
        prop.With<Animator>(animator => animator.Controller = all);
    }

    /// <summary>
    /// A swing that dies away: 16 degrees in 1.8 seconds goes to 16 at 0.27, -11.2 at 0.72, 6.4 at
    /// 1.17, -2.4 at 1.53, and back to 0.
    /// </summary>
    private static Clip Sway(float degrees, float seconds) => new Clip("Sway", seconds).Add("Body", "Turn", null, null, Curve.Flat(
        (0, 0), (seconds * 0.15f, degrees), (seconds * 0.4f, -degrees * 0.7f), (seconds * 0.65f, degrees * 0.4f), (seconds * 0.85f, -degrees * 0.15f),
            (seconds, 0)));

    private static Clip Spin(string arrow, float degrees, float seconds) =>
        new Clip($"{arrow} {degrees}", seconds).Add(arrow, "Turn", null, Curve.Flat((0, 0), (seconds, degrees)));
}
