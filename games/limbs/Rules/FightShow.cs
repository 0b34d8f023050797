namespace LimbFight;

/// <summary>What one sees and hears beside the blows: time that stops, and the camera that shares each hit.</summary>
[Order(100)]
public sealed class FightShow : Component
{
    private const float StopTime = 0.09f, StopScale = 0.05f, Tilt = 5, TiltTime = 0.3f, ShakeSize = 0.12f, ChaseTime = 1.3f, Farthest = 2.5f;

    /// <summary>How much of the way the camera goes to a foe, without losing the hero, and to the hero himself.</summary>
    private const float ChaseShare = 0.25f, LostShare = 0.45f;

    public SceneObject rays = null!;

    private float since = ChaseTime;
    private Character? falling;
    private Vector3? last;

    protected override void OnStart()
    {
        var events = Global.eventManager!;
        events.AddEventListener<IKController, IKController>(EventName.ShowUIInput, (hero, foe) =>
        {
            World.Sounds.Play("slow in", 0.8f);
            hero.Object.Feel(Mood.Surprised);
            foe.Object.Feel(Mood.Grim);
        });
        events.AddEventListener<Character, Character>(EventName.HitCharacter, (winner, loser) =>
        {
            World.Sounds.Play("slow out", 0.4f);
            winner.Object.Feel(Mood.Grin);
            loser.Object.Feel(Mood.Surprised);
            falling = loser;
            if (World.FindAll<Character>(true).All(fighter => fighter.dead || fighter.camp == CharacterCamp.Player)) GameEntry.Of(World)?.IsWon = true;
        });
        events.AddEventListener<Vector3>(EventName.SpawnParticle, Burst);
    }

    /// <summary>
    /// The film puts the camera to its place in each frame. This leans it to whoever flies away, and back; where the film ends it stays with him.
    /// </summary>
    protected override void OnLateUpdate()
    {
        if (falling == null || LimbFightRoot.myself is not { IsDestroyed: false, failed: var isLost } || since >= ChaseTime && !isLost) return;
        since += Clock.Delta;
        var eye = Global.sceneCamera!.Transform;
        var left = MathF.Max(0, 1 - since / TiltTime);
        if (isLost) eye.Position = last ??= eye.Position;
        var way = Maths.Approach(default, (falling.Shown.Position - eye.Position) with { Z = 0 }, Farthest);
        var share = MathF.Sin(MathF.Min(since / ChaseTime, isLost ? 0.5f : 1) * MathF.PI);
        eye.Position += way * (isLost ? LostShare : ChaseShare) * share * share;
        eye.Position += new Vector3(MathF.Sin(since * 90), MathF.Cos(since * 70), 0) * ShakeSize * left * left;
        eye.LocalEuler = eye.LocalEuler with { Z = -Tilt * MathF.Sin(left * MathF.PI) };
    }

    private void Burst(Vector3 place)
    {
        since = 0;
        World.Effects.Play("burst", place with { Z = place.Z - 0.8f }, 1.5f);
        World.Effects.Play("stars", place with { Z = place.Z - 1 });
        rays.Transform.Position = place with { Z = place.Z + 1.5f };
        rays.SetActive(true);
        var light = rays.Get<SpriteRenderer>()!;
        light.Color = Color.White.Fade(0.7f);
        light.OpacityTo(0, 0.45f).RealTime().OnDone(() => rays.SetActive(false));
        Clock.Scale = StopScale;
        CallLater(() => Clock.Scale = 1, StopTime, realTime: true);
    }
}
