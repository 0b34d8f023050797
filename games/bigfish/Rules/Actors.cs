using Quib;

namespace DiviveZeri.ZoraZav;

/// <summary>The hat of a boss. Whoever eats him wears it.</summary>
public sealed class Hat : Component;

/// <summary>Where a fish wears a hat.</summary>
public sealed class Brow : Component;

/// <summary>Whoever is about to be eaten turns round and flees, as far as it gets.</summary>
public sealed class Fright : QuibMono
{
    private const float Sight = 5.2f;
    private const float Way = 0.7f;
    private const float Rate = 7;

    public CEatFishFish? fish;

    private float share;

    protected override void OnLateUpdate()
    {
        if (fish!._skeletonAnim is not { IsDestroyed: false } skin || Root.Any<EatFishGameMgr>()?.player is not { IsDestroyed: false } hunter
            || hunter == null) return;
        var way = fish.Transform.Position - hunter.Transform.Position;
        var isAfraid = fish.isBeingEat || hunter.fishValue > fish.fishValue && way.X > -1 && way.LengthSquared() < Sight * Sight;
        if (!isAfraid && share < 0.01f) return;
        share += ((isAfraid ? 1 : 0) - share) * Clock.Share(Rate);
        skin.Transform.LocalPosition = fish.offsetPos - new Vector3(Way * share, 0, 0);
        skin.Transform.LocalEuler = new(0, 180 * share, 0);
    }
}

/// <summary>There is always a bigger fish.</summary>
public sealed class Passer : QuibMono
{
    private const float Speed = 9;
    private const float ScaredSeconds = 2;
    private const float Kiss = 2.9f;

    /// <summary>It comes to somebody it loves, and stays.</summary>
    public bool IsFriend;

    public float Length;

    public void SwimBy(CEatFishFish hero)
    {
        Object.SetActive(true);
        var eye = Root.mainCam!;
        var edge = eye.Transform.Position.X + eye.HalfHeight * eye.Aspect + Length / 2 + 1;
        Transform.Position = new(edge, hero.Transform.Position.Y + (IsFriend ? 0.5f : 1.5f), 6);
        hero.Object.Feel(Mood.Scared);
        if (hero._skeletonAnim is { IsDestroyed: false } skin) skin.toy!.Play("tremble", 0.1f);
        if (Root.Any<QuibSfxMgr>() is { } sounds) sounds.PlaySfx("passer");
        if (!IsFriend)
        {
            Transform.MoveXTo(edge - 60, 60 / Speed).Ease(Ease.Linear);
            CallLater(() => Relax(hero), ScaredSeconds);
            return;
        }

        Transform.MoveXTo(hero.Transform.Position.X + Length / 2 + Kiss, 1.1f).Ease(Ease.QuadOut).OnDone(() =>
        {
            Object.Feel(Mood.Grin);
            Relax(hero);
            World.Effects.Play("hearts", hero.Transform.Position + new Vector3(1.8f, 1.5f, -4));
        });
    }

    private static void Relax(CEatFishFish hero)
    {
        hero.Object.Feel(Mood.Grin);
        if (hero._skeletonAnim is { IsDestroyed: false } skin) skin.toy!.Play("paddle", 0.2f);
    }
}

/// <summary>Points at a fish, or to the side from which it comes.</summary>
public sealed class TapHint : ZoraZavUIFollow
{
    /// <summary>From the middle of the screen, so that the whole hand is seen.</summary>
    private const float Farthest = 232;

    protected override void OnLateUpdate()
    {
        base.OnLateUpdate();
        var hand = (Rectangle)Transform;
        hand.AnchoredPosition = hand.AnchoredPosition with { X = Math.Clamp(hand.AnchoredPosition.X, -Farthest, Farthest) };
    }
}
