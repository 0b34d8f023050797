using DaroVova;

namespace Client.Games;

internal sealed class HoopsPage : GamePage
{
    private static readonly Vector2 Middle = new(360, 500);

    private static LevelEnter Race => DaroVovaEnter.Instance.curLevelEnter!;

    public override string Name => "hoops";

    public override string About => "bounce on the moon, and clear the hoops before the other one does";

    public override Tile Tile => new("Moon Hoops", "moon ball", "violet", "Run");

    public override GameEntry Game => DaroVovaEnter.Instance;

    public override int Levels => 10;

    public override string Cheer => "Swish!";

    public override LossText Loss => Game.World is { } race && race.Find<Player>() is { IsDestroyed: false } man
        && man.GetPartLengh() - man.mTrampoIndex is > 0 and var left && (left > 1 || IsOnBoxes(man))
        ? new("He was faster!", left > 1 ? $"{left} more stops, and the rocket was yours." : "One more stop, and the rocket was yours.",
            IsOnBoxes(man) ? "That one stands too high. Throw low, at its boxes." : "Throw in every bounce: whoever waits, loses.")
        : new("So close!", "One more stop, and the rocket was yours.", "Watch where the ball goes, and throw a little earlier or later.");

    public override string[] Crew => ["runner", "tocktock"];

    public override float QuickWin => 35;

    public override float Farewell => 2;

    public override Transform? FindHero(World game, bool isWon) => Race.mPlayer.mAnimator.Transform;

    private static bool IsOnBoxes(Player man) => man.BaseParts[man.mTrampoIndex] is IOnBoxes;

    /// <summary>Throws whenever a ball would fall into the hoop.</summary>
    protected override void Win(GamePlayer player)
    {
        var eye = new Eye();
        var man = Race.mPlayer;
        // The race waits for his first tap.
        player.Until(() => eye.Follow(man.BaseParts[0], AimOf(man.BaseParts[0]), (float)man.Clock.Time) is not null);
        player.Press(Middle);
        var done = 0;
        var misses = 0;
        while (Race.mGameState == GameState.Playing)
        {
            // Whether the last ball goes in shows while he waits for the next one.
            player.Until(() =>
            {
                if (man.getCompNum() > done) misses = 0;
                done = man.getCompNum();
                return Race.mGameState != GameState.Playing || IsRight(man, eye, misses, player.FrameTime);
            }, 60);
            if (Race.mGameState != GameState.Playing) return;
            player.Press(Middle);
            misses++;
        }
    }

    /// <summary>Starts the race, and only watches.</summary>
    protected override void Lose(GamePlayer player)
    {
        player.Press(Middle);
        player.Until(() => Race.mGameState == GameState.Resault, 200);
    }

    /// <summary>Throws near the top of each bounce, wherever the hoop is.</summary>
    protected override void Lazy(GamePlayer player)
    {
        player.Press(Middle);
        var man = Race.mPlayer;
        while (Race.mGameState == GameState.Playing)
        {
            player.Until(() => Race.mGameState != GameState.Playing || man is { mBall: not null, mPlayerState: PlayerState.Jump_Up } &&
                man.Transform.Position.Y > man.curTrampoPos.Y + man.privotY.Y + man.Jump_Height - 0.25f, 60);
            if (Race.mGameState == GameState.Playing) player.Press(Middle);
        }
    }

    /// <param name="misses">In a row: whoever has missed throws a little higher, then a little lower.</param>
    private static bool IsRight(BaseMan man, Eye eye, int misses, float frameTime)
    {
        const float aside = 0.2f, other = 0.1f, low = 0.15f, belowCup = 1.7f;
        if (man.mTrampoIndex >= man.BaseParts.Count) return false;
        // One sees the next hoop already on the way to it.
        var part = man.BaseParts[man.mTrampoIndex];
        var target = eye.Follow(part, AimOf(part), (float)man.Clock.Time);
        if (target is null || man is not { mBall: not null, mPlayerState: PlayerState.Jump_Up }) return false;
        var hand = man.mBall!.Transform.Position;
        var place = target((AimOf(part).Z - hand.Z) / man.Ball_ShootForce.Z);
        var highest = man.curTrampoPos.Y + man.privotY.Y + man.mBallRoot.LocalPosition.Y + man.Jump_Height;
        var right = AIPlayer.HeightFor(place, hand.Z, man.Ball_ShootForce);
        // On his way up and down he is at a height for a moment only, and at some between two pictures.
        var speed = 3 * man.Jump_Height / man.Jump_CostTime * MathF.Pow(MathF.Max(0, highest - hand.Y) / man.Jump_Height, 2 / 3f);
        var reach = MathF.Max(0.12f, speed * frameTime / 2);
        // What is too high comes down when the boxes below it are gone. Those of a cup stand high themselves.
        if (part is CupWithStackBox && right > highest - 0.05f) right -= belowCup;
        else if (part is IOnBoxes && right > highest - 0.05f) right = highest - man.Jump_Height + (misses % 4 + 1) * low;
        else right += (misses + 1) / 2 % 4 * (misses % 2 == 0 ? -other : other);
        right = Math.Clamp(right, highest - man.Jump_Height, highest);
        return MathF.Abs(hand.Y - right) < reach && MathF.Abs(place.X - hand.X) < aside;
    }

    /// <summary>A disc turns with every hit, also of a cup that is full. The last stop hangs in both lanes.</summary>
    private static Vector3 AimOf(BasePart part) => part switch
    {
        Turntable disc => Nearest(disc.triggers),
        BossHoopStand boss => Nearest(boss.Object.GetAllBelow<BossHoopStandPart>()
            .Where(arm => arm.mState == BossHoopStandPartState.Right).Select(arm => arm.Hoop)),
        _ => part.getTigPos(),
    };

    private static Vector3 Nearest(IEnumerable<GoalTrigger> hoops) =>
        hoops.Select(hoop => hoop.Transform.Position).OrderByDescending(place => place.Z).FirstOrDefault();

    /// <summary>Watches how a hoop goes to and fro, and knows where it will be.</summary>
    private sealed class Eye
    {
        private const float Settling = 0.7f, Watching = 2.2f, Still = 0.02f, Falling = 3;

        private BasePart? watched;
        private Vector3 low, high, last, speed;
        private float since, before;
        private int done;

        /// <returns>Where it is after some seconds; null as long as its way is not known.</returns>
        public Func<float, Vector3>? Follow(BasePart part, Vector3 place, float time)
        {
            if (part != watched || part.getCompNum() != done) (watched, done, since) = (part, part.getCompNum(), time);
            // What has just been hit still moves aside.
            if (time - since < Settling)
            {
                low = place;
                high = place;
                last = place;
                before = time;
                speed = default;
            }

            if (time > before)
            {
                speed = (place - last) / (time - before);
                last = place;
                before = time;
            }

            // Whatever falls is soon somewhere else for good.
            if (speed.Length() > Falling) since = time;
            low = Vector3.Min(low, place);
            high = Vector3.Max(high, place);
            var isStill = Vector3.Distance(low, high) < Still;
            if (time - since < (isStill ? Settling + 0.3f : Watching * 2)) return null;
            return seconds => isStill ? place : new(
                Fold(place.X, speed.X, low.X, high.X, seconds), Fold(place.Y, speed.Y, low.Y, high.Y, seconds), Fold(place.Z, speed.Z, low.Z, high.Z, seconds));

            static float Fold(float from, float pace, float least, float most, float seconds)
            {
                var room = most - least;
                if (room < Still) return from;
                var way = (from - least + pace * seconds) % (2 * room);
                if (way < 0) way += 2 * room;
                return least + (way > room ? 2 * room - way : way);
            }
        }
    }
}
