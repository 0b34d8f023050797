namespace Content.BallTrainGame;

/// <param name="Best">The most with which one can come to the finish.</param>
/// <param name="Rings">
/// What hangs on each ring: degrees to the right, a kind, and a sum. Kinds are a Long, Middle or Short step, a Bouncy one, the Finish, and a step with a
/// white Dot, whose number tells how far the dot lies from its middle. C is a cup for so many.
/// </param>
internal sealed record Course(string Hint, int Best, string Rings)
{
    public static readonly Course[] All =
    [
        new("Swipe to turn the tube", 19, "0L+3/60L+2/0L+3/-60L+2/0L+3/60M+5/0F"),
        new("Green is good, red is not", 29, "0L+4/40M+3 -40M-3/0M-4 70M+4/30Mx2 -30M-6/-40M+5 20M-8/0F"),
        new("First plus, then times", 19, "0L+2/-30M+3 60Mx2/0M+3/-60M÷2 60Mx2/0M-8 70M+1/0F"),
        new("Small steps: aim well", 26, "0M+5/60S+5 10S-6/0S+5 -30S-9/-60S+5/-110S+5 -60S÷3/-60F"),
        new("x3 leads nowhere. Look further", 24, "0L+5/72Mx3 -50M+1/-120Mx2 -60M-9 130S-30/-120M+5 180M-40/-170S+5 -110M+2/180F"),
        new("In the air there is time", 32, "0L+4/50B+2 -40M+6/-160Lx2/-160M+3 130M-9/-90B-2 -150M-30/90L+9/90F"),
        new("Land on three white dots", 16, "0L+4/50M+4 -30M-5/0M+2/60M+3 0M-20/-10M+2/-60F/-60D0.1/0D-0.2/50D0.2"),
        new("Sometimes a minus pays", 9, "0L+6/50M+9 -60M-5/-120Mx4 60S-40 120M-40/-120M+2 -60M-30/180S-1/180F"),
        new("Two hungry cups are waiting", 54, "0L+8/-50Mx2 50M+3/-100M+6 0M-30/-50S-2 -150Sx2/-180M-8 -90M-3/-110M+9 150M-60/150F/0C10/0C20"),
        new("A toll of 60 comes last", 177,
            "0L+3/60Mx2 -60M+1/130Sx3 -60M+4 0M-9/-120B-2 150M-20/60Mx4/100S-9 20M-60/160Sx3 60S-4/-170L-60 -80L-60/-150F"),
    ];
}
