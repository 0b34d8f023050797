/*
 * Looks at the chase about eight times a second, in unscaled time, and changes the face, with a
 * squash for all but the smile, only when the mood differs from the last one.
 */
namespace CarChase;

/// <summary>Sits in the player's car, looks back, and shows how near the police is.</summary>
public sealed class Passenger : Component
{
    private const float TooNear = 8.5f, Glad = 1.3f, Look = 0.12f;

    private Mood mood;
    private float wait;
    private float glad;
    private int wrecks;

    protected override void OnUpdate()
    {
        glad -= Clock.UnscaledDelta;
        if ((wait -= Clock.UnscaledDelta) > 0 || GameManager.Instance is not { IsDestroyed: false, gameIsFinish: false } game) return;
        wait = Look;
        var police = game.enemyManager;
        if (police.currentKillCount > wrecks)
        {
            wrecks = police.currentKillCount;
            glad = Glad;
        }

        var isNear = police.enemyList.Exists(car => !car.isDie && !car.TransitionByDistanceExceed(TooNear));
        // A new wreck outranks a near car: for 1.3 s after the count rises it grins, even with
        // police within 8.5.
        var now = glad > 0 ? Mood.Grin : isNear ? Mood.Scared : Mood.Smile;
        if (now == mood) return;
        mood = now;
        Object.Feel(now);
        if (now != Mood.Smile) Transform.PunchScale(Transform.LocalScale * new Vector3(-0.12f, 0.25f, -0.12f), 0.4f, 4);
    }
}
