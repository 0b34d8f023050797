using static Toys.Choreography;
using Ease = Toys.MotionEase;

namespace Toys;

/// <summary>What one does on an obstacle course. Whoever carries the toy along the way goes on meanwhile.</summary>
public static partial class Motions
{
    /// <summary>Over something of half its height, highest after 0.45 seconds.</summary>
    public static readonly ToyMotion HopOver = Once(
        At(.12f, Squash(.74f), Arms(-50, 10), Body(12), Hat(0)),
        At(.26f, Ease.Out, Squash(1.12f), Up(.75f), Arms(120, 40), LeftLeg(70, 14), RightLeg(-30, 14), Tall(1.2f), Head(-10)),
        At(.45f, Ease.Out, Up(1.35f), Squash(1), LeftLeg(84, 20), RightLeg(20, 30), Knees(20), Arms(150, 60), Hat(.14f)),
        At(.74f, Ease.In, Up(0), Legs(10), Knees(0), Tall(1), Arms(110, 70), Hat(.2f)),
        At(.82f, Ease.Out, Squash(.72f), Arms(20, 60), Head(12), Hat(0)),
        RestAt(1));

    /// <summary>With the belly against something of half its height, after 0.45 seconds, and over it.</summary>
    public static readonly ToyMotion TripOver = Once(
        At(.14f, Squash(.78f), Arms(-40, 10), Body(10)),
        At(.42f, Ease.Out, Up(.62f), Squash(1.05f), Arms(110, 50), Legs(40, 20), Head(-14)),
        At(.5f, Ease.In, Squash(.8f), Tip(16), Arms(150, 30), Eyes(.1f)),
        At(.72f, Tip(62), Up(.95f, .1f), Squash(1), Legs(-30, 30), Arms(170, 40)));

    /// <summary>Its nose against a pane. Then it shrugs.</summary>
    public static readonly ToyMotion Bump = Once(
        At(.1f, Ease.In, Body(14), Head(-6), Arms(80, 60), Squash(.94f), Up(0, .12f)),
        At(.2f, Ease.Out, Body(2), Head(-16), Squash(.86f), Eyes(.2f), Hat(.12f)),
        At(.55f, Squash(.97f), Up(0), Eyes(1), Hat(0)),
        At(.8f, Arms(26, 62), Elbows(70), Head(0, 12), Squash(1.03f)),
        At(1.05f, Arms(26, 66), Head(0, 14)),
        RestAt(1.25f));

    /// <summary>Thrown through the air for 0.75 seconds, and with the head in the ground for 0.7 more. Whoever carries the toy turns it over.</summary>
    public static readonly ToyMotion HeadFirst = Once(
    [
        At(.1f, Ease.Out, Squash(1.1f), Arms(60, 95), Legs(20, 34), Tall(1.2f), Head(-14), Eyes(1.2f)),
        At(.6f, Arms(30, 120), Legs(-14, 44)),
        At(.75f, Ease.In, Squash(.84f), Arms(150, 30), Legs(0, 8)),
        .. Enumerable.Range(1, 5).Select(i => At(.75f + i * .12f, Stride(i % 2 == 0 ? 54 : -54), Knees(i % 2 == 0 ? 10 : 50), Squash(.96f))),
        At(1.45f, Legs(0), Knees(0), Tall(1), Arms(40, 50)),
        At(1.6f, Ease.Out, Squash(1.1f)),
        RestAt(1.7f),
    ]);

    /// <summary>Small steps on the spot.</summary>
    public static readonly ToyMotion StepRound = Loop(.4f,
        At(0, Stride(26), Up(.02f), Arms(20, 40), Body(0, 6), Squash(.98f)),
        At(.1f, Up(.1f)), At(.2f, Stride(-26), Up(.02f), Body(0, -6)), At(.3f, Up(.1f)));

    /// <summary>In the air from 0.2 to 0.65 seconds.</summary>
    public static readonly ToyMotion LongJump = Once(
        At(.18f, Squash(.68f), Arms(-70, 10), Body(18), Head(-6), Hat(0)),
        At(.3f, Ease.Out, Squash(1.16f), Up(.6f), Arms(150, 30), Stride(60), Tall(1.35f), Body(6)),
        At(.44f, Ease.Out, Up(.95f), Stride(74), Arms(165, 50), Hat(.16f)),
        At(.65f, Ease.In, Up(0), Legs(30), Tall(1), Arms(100, 60), Body(14), Hat(.2f)),
        At(.74f, Ease.Out, Squash(.68f), Legs(0), Arms(30, 70), Head(14), Hat(0)),
        RestAt(1));

    /// <summary>The same, but it was too short: it ends below the ground.</summary>
    public static readonly ToyMotion JumpIn = Once(
        At(.18f, Squash(.74f), Arms(-60, 10), Body(16)),
        At(.34f, Ease.Out, Squash(1.05f), Up(.4f), Arms(150, 50), Legs(30, 20), Head(-14), Eyes(1.2f)),
        At(.62f, Ease.In, Up(-.9f), Arms(175, 30), Squash(1.1f)),
        At(.72f, Up(-1)));

    /// <summary>Up a wall of 3.4 in 2.4 seconds, over it, and down on the other side.</summary>
    public static readonly ToyMotion ClimbOver = Once(
    [
        At(.16f, Squash(.74f), Arms(-30, 10)),
        At(.34f, Ease.Out, Squash(1.06f), Up(.5f, .1f), Arms(175, 12), Reach(1.35f), Head(-16)),
        .. Enumerable.Range(0, 6).Select(i => At(.6f + i * .3f, i % 2 == 0
            ? [Up(.9f + i * .45f, .1f), LeftArm(175, 10), RightArm(95), LeftLeg(0), RightLeg(75), Knees(20), Body(0, 8), Head(-14, -6)]
            : [Up(.9f + i * .45f, .1f), LeftArm(95), RightArm(175, 10), LeftLeg(75), RightLeg(0), Knees(20), Body(0, -8), Head(-14, 6)])),
        At(2.4f, Ease.Out, Up(3.5f), Arms(60, 40), Reach(1), Legs(40, 20), Knees(0), Body(20), Head(0)),
        At(2.75f, Up(3.5f), Arms(150, 40), Legs(0), Body(), Squash(.9f)),
        At(3, Ease.Out, Up(3.9f), Squash(1.1f), Arms(160, 60), Legs(30, 30), Hat(.12f)),
        At(3.6f, Ease.In, Up(0), Arms(170, 40), Legs(10, 10), Hat(.24f)),
        At(3.7f, Ease.Out, Squash(.62f), Arms(30, 70), Legs(0), Head(14), Hat(0)),
        RestAt(4),
    ]);

    /// <summary>Half up a wall, and down again on the belly.</summary>
    public static readonly ToyMotion SlipDown = Once(
        At(.16f, Squash(.74f), Arms(-30, 10)),
        At(.36f, Ease.Out, Squash(1), Up(.8f, .1f), Arms(175, 20), Reach(1.3f), Legs(20, 20)),
        At(.7f, Up(1.15f, .1f), LeftArm(175, 10), RightArm(110), Head(-14, 8)),
        At(.9f, Up(1.1f, .1f), Arms(178, 24), Eyes(1.2f)),
        At(1.5f, Ease.In, Up(.1f, .05f), Arms(178, 30), Legs(0, 40), Squash(.9f)));

    /// <summary>Catches a bar over its head and hangs there.</summary>
    public static readonly ToyMotion CatchBar = Once(
        At(.14f, Squash(.72f), Arms(-30, 10)),
        At(.34f, Ease.Out, Squash(1.12f), Up(1.1f), Arms(178, 6), Reach(1.3f), Legs(-30), Head(-14)),
        At(.46f, Up(.95f), Squash(1.05f), Legs(20)));

    /// <summary>From bar to bar.</summary>
    public static readonly ToyMotion HangAlong = Loop(1.1f,
        At(0, Up(.95f), Squash(1.05f), LeftArm(205, 4), RightArm(150, 4), Reach(1.3f), Legs(24), Body(-8, 8), Head(-12)),
        At(.28f, Legs(-16), Body(8)),
        At(.55f, LeftArm(150, 4), RightArm(205, 4), Legs(24), Body(-8, -8)),
        At(.83f, Legs(-16), Body(8)));

    public static readonly ToyMotion LetGo = Once(
        At(0, Up(.95f), Squash(1.05f), Arms(178, 6), Reach(1.3f), Legs(30)),
        At(.34f, Ease.In, Up(0), Arms(150, 50), Reach(1), Legs(0), Hat(.14f)),
        At(.42f, Ease.Out, Squash(.7f), Arms(30, 60), Hat(0)),
        RestAt(.6f));

    /// <summary>The bar bends down, and its hands slip off.</summary>
    public static readonly ToyMotion SlipOff = Once(
        At(0, Up(.95f), Squash(1.05f), Arms(178, 6), Reach(1.3f), Legs(20)),
        At(.35f, Up(.7f), Squash(1.18f), Reach(1.7f), Eyes(1.2f), Legs(-10)),
        At(.5f, Ease.Out, Up(.76f), RightArm(60, 60), RightReach(1), Body(0, -14)),
        At(.7f, Ease.In, Up(.1f), Arms(170, 50), Reach(1), Body()));

    /// <summary>For those who are as round as a ball.</summary>
    public static readonly ToyMotion Wobble = Loop(1,
        At(0, Tip(0, 14), Up(0), Squash(.9f), Arms(30, 90), Head(0, -10), Hat(0)),
        At(.25f, Ease.Out, Up(.22f), Squash(1.08f), Hat(.1f)),
        At(.5f, Ease.In, Tip(0, -14), Up(0), Squash(.9f), Head(0, 10), Hat(0)),
        At(.75f, Ease.Out, Up(.22f), Squash(1.08f), Hat(.1f)));

    /// <inheritdoc cref="Wobble"/>
    public static readonly ToyMotion Trundle = Loop(.52f,
        At(0, Stride(52), Pump(40), Tip(6, 10), Up(.02f), Squash(.95f), Arms(20, 60), Head(-6, -8)),
        At(.13f, Up(.16f), Squash(1.04f)),
        At(.26f, Stride(-52), Tip(6, -10), Up(.02f), Squash(.95f), Head(-6, 8)),
        At(.39f, Up(.16f), Squash(1.04f)));

    /// <summary>On something that might break.</summary>
    public static readonly ToyMotion Tiptoe = Loop(.7f,
        At(0, Stride(26), Tall(1.15f), Arms(30, 76), Body(4, 4), Head(10), Squash(1.05f), Up(.02f)),
        At(.175f, LeftKnee(0), RightKnee(50), Up(.08f)),
        At(.35f, Stride(-26), Body(4, -4), Up(.02f)),
        At(.525f, LeftKnee(50), RightKnee(0), Up(.08f)));

    /// <summary>The ground gives way.</summary>
    public static readonly ToyMotion DropIn = Once(
        At(.12f, Squash(1.08f), Arms(60, 90), Head(16), Eyes(1.25f)),
        At(.3f, Up(-.1f), Tip(0, 8), Arms(150, 60)),
        At(.55f, Ease.In, Up(-.95f), Tip(0, -4), Arms(175, 20), Squash(1.1f)),
        At(.7f, Up(-1)));

    /// <summary>On a narrow way, rowing with both arms.</summary>
    public static readonly ToyMotion Balance = Loop(.9f,
        At(0, Stride(22), LeftArm(0, 104), RightArm(0, 62), Body(0, 5), Head(0, -5), Up(.02f), Squash(1.02f)),
        At(.22f, Up(.06f)),
        At(.45f, Stride(-22), LeftArm(0, 62), RightArm(0, 104), Body(0, -5), Head(0, 5), Up(.02f)),
        At(.67f, Up(.06f)));
}
