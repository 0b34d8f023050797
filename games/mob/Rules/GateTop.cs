/*
 * Previews what a gate would do to the crowd as it is now. Every 0.2 seconds OnUpdate asks the
 * door for its gain, works out the age that follows and whether the level would be lost, and
 * rebuilds the display if that pair has changed. Put makes the single figures and dresses them to
 * suit the gate.
 */
using zezoraridadadude.collision;
using zezoraridadadude.component;
using zezoraridadadude.Script.GameCore.Level;

namespace zezoraridadadude.look;

/// <summary>Stands on a gate and shows what it leads to: who joins, who one will be, or that it all ends there.</summary>
public sealed class GateTop : Component
{
    private const int MostPeople = 3;
    private const float Rest = 0.2f, Spacing = 1.25f, Small = 0.8f, Large = 1.25f;

    public CollisionDoor Door = null!;

    /// <summary>Whoever takes this gate has lost.</summary>
    public SceneObject Bomb = null!;

    private (bool, SceneObject?) shown;
    private float wait;

    protected override void OnUpdate()
    {
        wait -= Clock.Delta;
        var crowd = RunLevel.Instance!.MainPlayer;
        if (wait > 0 || crowd == null) return;
        wait = Rest;
        if (!Door.CanUse)
        {
            Object.SetActive(false);
            return;
        }

        var (people, years) = Door.Gain(crowd);
        // The same limits as in Player: five people less five leaves nobody, and years below zero
        // lose too.
        var ends = crowd.Count + people < 1 || crowd.Years + years < 0;
        // Years below zero still need a valid look, so they count as 0.
        var age = RunLevel.Instance.AvatarData.GetAvatar(Math.Max(0, (int)(crowd.Years + years))).ActorAvatar;
        if (shown == (ends, age)) return;
        shown = (ends, age);
        Bomb.SetActive(ends);
        // Walks backwards, so a child that goes does not shift those still to be visited. The bomb
        // is kept for later.
        for (var i = Transform.ChildCount - 1; i >= 0; i--)
            if (Transform[i].Object != Bomb) Transform[i].Object.Destroy();
        if (ends) return;
        var isCount = Door.CountsPeople;
        var count = isCount ? Math.Min(MostPeople, Door.DeltaNum) : 1;
        // Centres the row: three figures stand at -1.25, 0 and 1.25, a single one at 0.
        for (var i = 0; i < count; i++) Put(age, (i - (count - 1) / 2f) * Spacing, isCount ? Small : Large);
        Transform.PunchScale(new(0.12f, 0.2f, 0.12f), 0.35f);
    }

    private void Put(SceneObject age, float x, float size)
    {
        var figure = World.Instantiate(age, Transform);
        figure.Transform.LocalPosition = new(x, 0, 0);
        figure.Transform.LocalEuler = new(0, 180, 0);
        figure.Transform.LocalScale = new(size);
        if (figure.Get<BlobShadow>() is { } spot) spot.Enabled = false;
        if (!Door.IsGood) AvatarComponent.ShowEnemy(figure.Transform);
        foreach (var book in figure.GetAllBelow<FlipBook>(true)) book.Play(Door.IsGood ? "cheer" : "run", World.Dice.Value);
    }
}
