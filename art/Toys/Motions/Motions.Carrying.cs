using static Toys.Choreography;

namespace Toys;

// With something large over the head, held by both hands.
public static partial class Motions
{
    public static readonly ToyMotion Carry = Loop(1.8f,
        At(0, Arms(176, 10), Reach(1.75f), Squash(1), Head(-8)),
        At(.9f, Arms(176, 12), Squash(1.03f), Head(-12, 3)),
        At(1.2f, Eyes(1)), At(1.28f, Eyes(.1f)), At(1.4f, Eyes(1)));

    public static readonly ToyMotion CarryRun = Loop(.4f,
        At(0, Stride(60), Arms(176, 10), Reach(1.75f), Tall(1.3f), Up(.04f), Squash(.97f), Body(8), Head(-14)),
        At(.1f, Up(.12f), Squash(1.02f), LeftKnee(10), RightKnee(85)),
        At(.2f, Stride(-60), Up(.04f), Squash(.97f), Body(8), Head(-10)),
        At(.3f, Up(.12f), Squash(1.02f), LeftKnee(85), RightKnee(10)));
}
