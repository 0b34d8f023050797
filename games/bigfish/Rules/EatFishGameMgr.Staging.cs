/*
 * Stages what goes on around the fight: bites that shake the view, the sleeping boss, the start of
 * the duel, and the scenes after a win or a loss. SetStage clears what the last level left behind.
 * After that FeelBite and ShowGain answer the player's meals, while Win and Fail start Celebrate
 * and Rescue as routines that run on over several seconds. LookAt, Dim and Jolt are shared by
 * these scenes, and the last call decides where the view looks and how dark the water is.
 */
using System.Collections;
using Quib;

namespace DiviveZeri.ZoraZav;

// This half is what one sees and feels of it: bites, the boss's entrance, and how it ends.
public sealed partial class EatFishGameMgr
{
    private const float CloseView = 7.4f, WideView = 11.5f;
    private const float HatSeconds = 0.45f;
    private const float PasserAfter = 0.7f;
    private const float DuelView = 7.4f, DuelViewPerSize = 0.9f;
    private const float FriendView = 13.2f, FriendAside = 4.2f;
    private const float Earshot = 26, Breath = 1.5f;
    private static readonly Color Gloom = Color.Rgb(0x9C92C0);

    public BossCard? card;

    /// <summary>How much a bite was worth.</summary>
    public Text? gain;

    /// <summary>Whoever was eaten comes out again, in a bubble.</summary>
    public SceneObject? lifeboat;

    public Sound? bossSong;

    /// <summary>Who ate the player's fish.</summary>
    [NotStored] public CEatFishFish? eater;

    /// <summary>The player's fish after a loss.</summary>
    [field: NotStored] public Transform? Rescued { get; private set; }

    /// <summary>The heavier the prey, the harder one feels it.</summary>
    public void FeelBite(CEatFishFish prey)
    {
        // Prey of 20 against a player of 80 weighs 0.25. The lower bound keeps small bites
        // noticeable, and Max keeps a player worth zero from dividing by zero.
        var weight = prey.FishType == EFishType.Boss ? 1 : Math.Clamp(prey.fishValue / (float)Math.Max(1, player!.fishValue), 0.15f, 1);
        Jolt(0.35f * weight);
        if (player!._skeletonAnim is { IsDestroyed: false } skin) skin.Transform.PunchScale(new Vector3(0.1f, 0.22f, 0) * (0.5f + weight), 0.55f, 5);
    }

    public void ShowGain(int value)
    {
        // Losses and a gain of nothing are not shown, nor is anything once the player's number is
        // gone.
        if (value <= 0 || gain == null || player == null || player.currentfight is not { IsDestroyed: false } label
            || uiMgr is not { gameCanvas: { } canvas }) return;
        var shown = World.Instantiate(gain, canvas.Transform);
        shown.Object.SetActive(true);
        shown.Content = $"+{Shown(value)}";
        var place = shown.Transform;
        // Beside his own number, however long it is.
        place.Position = label.Transform.Position + new Vector3(40 + 17 * $"{Shown(player.fishValue)}".Length, 14, 0);
        place.LocalScale = new(0.5f);
        place.ScaleTo(1.15f, 0.12f).OnDone(() => place.ScaleTo(1, 0.12f));
        place.MoveBy(new(0, 74, 0), 0.85f).Ease(Ease.QuadOut);
        shown.OpacityTo(0, 0.3f).Delay(0.55f);
        // The fade ends after 0.55 + 0.3 = 0.85 seconds, together with the rise, so nothing
        // visible is cut off.
        shown.Object.Destroy(0.9f);
    }

    public override void Win()
    {
        // Once the game is decided, a later call must not start a second celebration.
        if (isProgressFinish) return;
        base.Win();
        StartRoutine(Celebrate(player!));
    }

    public override void Fail()
    {
        if (isProgressFinish) return;
        base.Fail();
        // The fish is inactive only if it was eaten, as Dead switches it off; any other loss
        // brings no boat. The boat comes from the eater, or from the player's own place if none
        // was noted.
        if (player is { IsActive: false } && lifeboat != null) StartRoutine(Rescue(eater == null ? player.Transform : eater.Transform));
    }

    private void Dim(Color light)
    {
        // Needs a current level, and a SpriteRenderer on each of its background layers.
        foreach (var layer in Root.Any<EatFishLevelMgr>()!.curLevel!.Object.GetAllBelow<ScrollBackground>()) layer.Get<SpriteRenderer>()!.ColorTo(light, 0.6f);
    }

    private void Jolt(float strength)
    {
        if (World.Find<SeaView>() is var view && view != null) view.Jolt(strength);
    }

    private void LookAt(Transform? star)
    {
        if (World.Find<SeaView>() is var view && view != null) view.Star = star;
    }

    /// <summary>Before a level is played.</summary>
    private void SetStage()
    {
        // Otherwise a loss in this level could send the boat out of a fish from the last one.
        eater = null;
        Rescued = null;
        LookAt(null);
        if (Root.Any<EatFishLevelMgr>()!.curLevel is not EatFishQuibLevel level) return;
        if (card != null) card.Announce(level.Face, level.Title);
    }

    /// <summary>One hears him before one sees him, the louder the nearer.</summary>
    private IEnumerator Snore()
    {
        // Ends by itself when the duel begins, the game is decided or one of the two is missing.
        while (!isEnterBoss && !isProgressFinish && player != null && boss is { IsDestroyed: false } sleeper)
        {
            var distance = MathF.Abs(sleeper.Transform.Position.X - player.Transform.Position.X);
            if (distance < Earshot && sleeper._skeletonAnim is { IsDestroyed: false } skin)
            {
                sleeper.Object.Feel(Mood.Sleepy);
                // Falls evenly with the distance: 0.85 right beside him, 0.55 at 13 units, close
                // to 0.25 just before 26, and silence from there on.
                World.Sounds.Play("snore", 0.25f + 0.6f * (1 - distance / Earshot));
                skin.Transform.PunchScale(new(0.04f, 0.1f, 0), 0.45f, 1);
                if (Root.Any<QuibVfxMgr>() is { } effects) effects.PlayVfxForAWhile("sleep", Breath, sleeper.Transform.Position + new Vector3(-1.5f, 2, -3));
            }

            // As long as the sleep effect lasts, so one follows on the other.
            yield return Breath;
        }
    }

    /// <summary>It gets dark around the two.</summary>
    private void AnnounceBoss()
    {
        boss!.Object.Feel(Mood.Grim);
        Dim(Gloom);
        // The larger the player has grown, the wider the view: an id three above groupid gives
        // 10.1.
        if (Root.Any<CameraMgr>() is { } cameras)
            cameras.ZoomWith2D(DuelView + DuelViewPerSize * (player!.CurFishLevel.id - player.CurFishLevel.groupid), 1.2f);
        var level = Root.Any<EatFishLevelMgr>()!.curLevel!.Object;
        foreach (var arrow in level.GetAllBelow<CScreenArrow>()) arrow.Object.SetActive(false);
        foreach (var song in level.GetAllBelow<SoundSource>())
        {
            // Only music gives way to the boss's song; other sounds play on, and without a song
            // for him the music stays.
            if (song.Sound is not { IsMusic: true } || bossSong == null) continue;
            song.Sound = bossSong;
            song.Play();
        }

        Jolt(0.3f);
        if (boss!._skeletonAnim is not { IsDestroyed: false } skin) return;
        CallLater(() =>
        {
            // Half a second has passed, in which the boss or his skin may have gone, so both are
            // checked again.
            if (boss == null || skin.IsDestroyed) return;
            skin.Open = true;
            skin.Transform.PunchScale(new(0.3f), 0.9f, 4);
            if (Root.Any<QuibVfxMgr>() is { } effects) effects.PlayVfxForAWhile("burp", 1.5f, boss.Transform.Position + boss.Transform.Right * 2);
            Jolt(0.4f);
        }, 0.5f);
    }

    /// <summary>The hat of the boss changes its head. Then somebody swims by.</summary>
    private IEnumerator Celebrate(CEatFishFish hero)
    {
        var cameras = Root.Any<CameraMgr>();
        LookAt(hero.Transform);
        Dim(Color.White);
        if (cameras != null) cameras.ZoomWith2D(CloseView, 0.6f);
        hero.HideFightUI();
        hero.Object.Feel(Mood.Surprised);
        var hat = boss!.Object.GetBelow<Hat>(true);
        var brow = hero.Object.GetBelow<Brow>();
        yield return 0.25f;
        // Without a hat or a brow this part is left out, and the celebration goes on.
        if (hat != null && brow != null)
        {
            PlaySfx("hat off");
            // Taken off the boss first, since Dead switches his object off and with it whatever
            // hangs below.
            hat.Transform.SetParent(unitParent, keepPose: false);
            var place = hat.Transform;
            var up = hero.Transform.Position + new Vector3(0.6f, 4.6f, -4);
            place.Position = hero.Transform.Position + new Vector3(1.6f, 0, -4);
            place.LocalScale = new(0.3f);
            place.MoveTo(up, HatSeconds).Ease(Ease.QuadOut);
            // Grows to the size of the brow in the world, so that it comes close to a local scale
            // of 1 once it hangs there.
            place.ScaleTo(brow.Transform.WorldScale.X, HatSeconds);
            // One full turn that spans both flights, up and down, of 0.45 seconds each.
            place.SpinBy(new(0, 0, 360), 2 * HatSeconds);
            yield return HatSeconds;
            // Keeps its pose, or it would jump at the change of parent; from here on places are
            // counted from the brow.
            place.SetParent(brow.Transform, keepPose: true);
            place.LocalMoveTo(Vector3.Zero, HatSeconds).Ease(Ease.QuadIn);
            place.ScaleTo(1, HatSeconds);
            yield return HatSeconds;
            // The waits and the tweens need not end in the same frame, so whatever still runs is
            // stopped and the hat is set exactly in place.
            place.KillTweens();
            place.LocalPosition = Vector3.Zero;
            place.LocalEuler = Vector3.Zero;
            place.LocalScale = Vector3.One;
            PlaySfx("hat on");
        }

        hero.Object.Feel(Mood.Grin);
        if (hero._skeletonAnim is { IsDestroyed: false } skin)
        {
            skin.Transform.PunchScale(new(0.12f, -0.2f, 0), 0.5f, 5);
            if (Root.Any<QuibVfxMgr>() is { } effects)
                effects.PlayVfxForAWhile("EF_ZoraZav_PullRope_defen", 1.5f, hero.Transform.Position + new Vector3(0, 2, -3));
        }

        yield return PasserAfter;
        // A level without a passer ends its celebration here.
        if (Root.Any<EatFishLevelMgr>()!.curLevel is not EatFishQuibLevel { Passer: { } passer }) yield break;
        if (cameras != null) cameras.ZoomWith2D(passer.IsFriend ? FriendView : WideView, 0.8f);
        if (passer.IsFriend)
        {
            // A friend shares the picture: the view follows a point 4.2 units beside the hero
            // instead of the hero himself.
            var middle = World.Create("Between the two").Transform;
            middle.SetParent(unitParent);
            middle.Position = hero.Transform.Position + new Vector3(FriendAside, 0, 0);
            LookAt(middle);
        }
        else Dim(Gloom);

        passer.SwimBy(hero);
    }

    private IEnumerator Rescue(Transform mouth)
    {
        yield return 0.35f;
        var boat = World.Instantiate(lifeboat!, mouth.Position + mouth.Right * 1.5f - new Vector3(0, 0, 4), null, unitParent);
        boat.SetActive(true);
        // Stays null through the wait above, so whoever reads it after a loss has to reckon with
        // that.
        Rescued = boat.Transform;
        LookAt(boat.Transform);
        boat.Feel(Mood.Sad);
        boat.Transform.LocalScale = new(0.2f);
        boat.Transform.ScaleTo(1, 0.5f).Ease(Ease.BackOut);
        boat.Transform.MoveBy(new(0, 3.4f, 0), 3).Ease(Ease.SineOut);
        PlaySfx("Bubble_Get_Score");
    }
}
