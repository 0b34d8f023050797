using static Toys.Choreography;
using Ease = Toys.MotionEase;

namespace Toys;

/// <summary>What a shot does to somebody. All of these end on the back, from where <see cref="GetUp"/> goes on.</summary>
public static partial class Motions
{
    public static readonly ToyMotion HeadOver = Once(
        At(.07f, Ease.Out, Head(-42), Body(-16), Tip(-10), Arms(70, 50), Up(.12f), Eyes(.1f), Squash(1.1f), Hat(.2f)),
        At(.2f, Head(-20), Tip(-34), Up(.34f), Arms(130, 60), Legs(40, 20), Knees(20)),
        At(.42f, Ease.In, OnTheBack, Squash(.9f), Knees(0), Hat(0)),
        At(.52f, Ease.Out, Up(.5f), Legs(70, 24), Knees(40), Head(30)),
        At(.68f, Ease.In, OnTheBack, Knees(0), Squash(.97f)),
        At(.8f, Squash(1)));

    public static readonly ToyMotion DoubleUp = Once(
        At(.08f, Ease.Out, Body(46), Head(24), Up(.08f, -.3f), Arms(96, -10), Legs(26), Eyes(.1f), Squash(.94f)),
        At(.3f, Body(38), Up(0, -.36f), Arms(60, -20), Elbows(70), Legs(0)),
        At(.55f, Ease.In, OnTheBack, Body(), Elbows(0), Squash(.92f)),
        At(.7f, Squash(1)));

    /// <summary>Twice round on the other leg first.</summary>
    public static readonly ToyMotion HopOnOne = Once(
        At(.1f, Ease.Out, Up(.3f), LeftLeg(80), LeftKnee(100), Arms(70, -6), Head(16), Body(12), Squash(1.05f), Eyes(.1f)),
        At(.24f, Ease.In, Up(0), Squash(.88f)),
        At(.36f, Ease.Out, Up(.26f), Tip(0, 12), Squash(1.05f)),
        At(.5f, Ease.In, Up(0), Squash(.88f)),
        At(.62f, Ease.Out, Up(.2f), Tip(-16, -10), Arms(120, 50), Squash(1.05f)),
        At(.86f, Ease.In, OnTheBack, LeftKnee(0), Body(), Squash(.92f)),
        At(1, Squash(1)));

    public static readonly ToyMotion KneesAway = Once(
        At(.1f, Ease.Out, Legs(-40), Knees(60), Up(.2f), Tip(18), Arms(120, 40), Head(-10)),
        At(.24f, Legs(60, 10), Knees(0), Up(.5f), Tip(-30), Arms(150, 60)),
        At(.44f, Ease.In, OnTheBack, Squash(.86f)),
        At(.58f, Ease.Out, Up(.48f), Squash(1.04f)),
        At(.7f, Ease.In, OnTheBack, Squash(1)));

    /// <summary>Head over heels through the air.</summary>
    public static readonly ToyMotion BlownUp = Once(
        At(.1f, Ease.Out, Up(.9f), Tip(-80), Arms(140, 60), Legs(40, 30), Eyes(.1f), Hat(.2f)),
        At(.24f, Up(1.5f), Tip(-180), Knees(60)),
        At(.38f, Up(1.3f), Tip(-290), Knees(20), Hat(0)),
        At(.56f, Ease.In, OnTheBack, Tip(-437), Knees(0), Squash(.84f)),
        At(.66f, Ease.Out, Up(.54f), Squash(1.05f)),
        At(.78f, Ease.In, Up(.38f), Squash(1)));
}
