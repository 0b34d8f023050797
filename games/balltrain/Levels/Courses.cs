namespace Content.BallTrainGame;

/// <param name="Best">The most with which one can come to the finish.</param>
/// <param name="Rings">
/// What hangs on each ring: degrees to the right, a kind, and a sum. Kinds are a Long, Middle or Short step, a Bouncy one (T is a long trampoline, t a
/// short one), the Finish, and a step with a white Dot, whose number tells how far the dot lies from its middle. C is a cup for so many.
/// </param>
internal sealed record Course(string Name, string Hint, int Best, string Rings)
{
    public static readonly Course[] All =
    [
        new("Round the tube", "Swipe to turn the tube", 44,
            "0L+3/0L+2/-30L+3/-60L+2/-30L+3/10L+5/50L+2/10L+3/-40L+2/-70L+3/-50M+5/-10M+2/30L+3/20L+5/0F"),
        new("Red and green", "Green is good, red is not", 96,
            "0L+4/40M+3 -40M-3/0M-4 70M+4/30Mx2 -30M-6/-40M+5 20M-8/0M+2 -90M-5/60M-9 -50M+4/-100M+3 -20M-8/-50Mx2 -140M-9/0M+5 -90M-20/" +
            "40M-30 -40M+6/0M+4 80M-9/50M+5 -30M-30/0F"),
        new("Plus before times", "First plus, then times", 204,
            "0L+2/-30M+3 60Mx2/0M+3/-60M÷2 60Mx2/0M-8 70M+1/30M+4 120Mx2/70M+5/10M÷3 120Mx2/70M-9 150M+2/110M÷2 180M+6/150M+8 -130M-20/" +
            "-170Mx2 110M+9/150F"),
        new("Tiny steps", "Small steps: aim well", 71,
            "0M+5/60S+5 10S-6/0S+5 -30S-9/-60S+5/-110S+5 -60S÷3/-60M+2/0S+5 -50S-20/60S+4/110S+5 60S÷4/60S+6 160S-30/10S+5/-40S+5 10S-40/" +
            "0S+8/60S+5 20S÷5/20F"),
        new("The decoy", "x3 leads nowhere. Look further", 62,
            "0L+5/50M+4 -45M-9/0L+2/72Mx3 -50M+1/-120Mx2 -60M-9 130S-60/-120M+5 180M-60/-170S+5 -110M+2/180L+3/110Mx4 -130M+2/" +
            "-60M+4 60S-200/0M+3 100S-200/60S+9 0M+4/0L+5/60F"),
        new("Trampolines", "In the air there is time", 91,
            "0L+4/50T+2 -40M+6/-160Lx2/-160M+3 130M-9/-90B-2 -150M-30/90L+9/140M+5 30M-20/90B-3 -170M+4/-80Lx2/-30M+4 -130M-50/" +
            "-80t-9 0M-60/100L+9/50M+5 150M-60/100F"),
        new("White dots", "Land on three white dots", 42,
            "0L+4/50M+4 -30M-5/0M+2/60M+3 0M-20/-10M+2/-60M+4 20M-9/-120M+2/-60M+3 -170M-20/-110M-30 -10M+5/-60M+2/0M+5 -110M-30/50M+3/" +
            "0M+2 100M-40/-60F/-60D0.1/0D-0.2/50D0.2"),
        new("Bitter medicine", "Sometimes a minus pays", 26,
            "0L+6/50M+9 -60M-5/-120Mx4 60S-40 120M-40/-120M+2 -60M-30/180S-1/130M+5 -130M-4/-60Mx3 60S-90 150M-90/-60M+4 -130M-90/" +
            "0M-3 -110M+2/50M+9 -60M-9/-120Mx2 130S-200/-150M+3/180S-1/180F"),
        new("Hungry cups", "Two hungry cups are waiting", 208,
            "0L+8/-50Mx2 50M+3/-100M+6 0M-30/-50S-2 -150Sx2/-180M-8 -90M-3/-110M+9 150M-60/160M+4 -100M-30/100M-9 -140M+3/40Mx2 160M-90/" +
            "90M+6 -10M-60/140S-5 40Sx2/90M-20 0M-9/30M+9 110M-90/60F/0C20/0C40"),
        new("The toll", "A toll of 100 comes last", 301,
            "0L+3/60Mx2 -60M+1/130Sx3 -60M+4 0M-9/-120B-2 150M-20/60Mx4/100S-9 20M-60/160Sx3 60S-4/-165L-20 -80L-60/-130M+9 160M-80/" +
            "-60S÷2 170M-30/-120Sx2 100M-90/-60M+9 180M-50/0M-30 -110M-9/60S+30 -60M+4/120L-100 -10L-100/60F"),
    ];
}
