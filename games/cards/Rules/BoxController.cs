namespace CardRun;

/// <summary>Each card cuts one rope of it. Whoever comes too early runs into it.</summary>
public sealed class BoxController : Component, ICut, ITouched
{
    private const float RevealTime = 0.3f, Stop = 0.05f;

    /// <summary>For a rope that stands up, and one that lies round it.</summary>
    public SceneObject colPrefab = null!, rowPrefab = null!;

    public Transform Lid = null!, Body = null!;

    /// <summary>One of them is in it.</summary>
    public SceneObject[] Contents = [];

    public TextRenderer Number = null!;

    /// <summary>One of three has nothing in it.</summary>
    public bool isprobabilityDisable;

    private readonly Queue<SceneObject> needHideObj = new();
    private float pitch = 1;

    public int Left => needHideObj.Count;

    /// <summary>Ties it.</summary>
    public void Init(int count)
    {
        const float halfWidth = 0.62f, low = 0.2f, high = 0.95f;
        var columns = count / 2;
        for (var i = 0; i < count; i++)
        {
            var isColumn = i % 2 == 0;
            var place = i / 2;
            var of = i % 2 == 0 ? columns : count - columns;
            var share = of == 1 ? 0.5f : place / (of - 1f);
            var rope = World.Instantiate(isColumn ? colPrefab : rowPrefab, Body);
            rope.Transform.LocalPosition = isColumn ? new(halfWidth * (2 * share - 1), rope.Transform.LocalPosition.Y, 0)
                : new(0, low + (high - low) * share, 0);
            rope.SetActive(true);
            needHideObj.Enqueue(rope);
        }

        Number.Text = $"{count}";
    }

    /// <summary>Cuts the next rope, and returns it; null when none is left.</summary>
    public SceneObject? GetNeedHideObj()
    {
        if (!needHideObj.TryDequeue(out var rope)) return null;
        rope.SetActive(false);
        Number.Text = Left == 0 ? "" : $"{Left}";
        AudioManager.Instance!.PlaySound(AudioManager.Cut, pitch: pitch *= 1.06f);
        EffectManager.Instance!.PlayYellowRopeBroke(rope.Transform.Position, 0.6f, Transform.Parent);
        Body.PunchTurn(new(0, 0, 4), 0.2f);
        if (Left == 0) Open();
        return rope;
    }

    void ICut.OnCard(CardTrigger card) => GetNeedHideObj();

    void ITouched.OnRunner(PlayerController runner) => runner.PlayerDeath();

    private void Open()
    {
        foreach (var part in Object.GetAllBelow<Collider>()) part.Enabled = false;
        World.Sounds.Play("chest open");
        Lid.LocalTurnTo(new Vector3(-115, 0, 0), 0.25f).Ease(Ease.BackOut);
        // Nobody runs into what is open.
        Body.LocalMoveTo(new(0, -1.6f, 0), 0.25f).Delay(RevealTime + Stop);
        CallLater(() =>
        {
            if (isprobabilityDisable && World.Dice.Range(0, 3) == 2)
            {
                World.Effects.Play("dust", Transform.Position + Vector3.UnitY);
                return;
            }

            var found = World.Dice.Pick(Contents);
            found.SetActive(true);
            found.Transform.JumpTo(found.Transform.Position + new Vector3(0, 5, 3), 1, 0.9f);
            World.Effects.Play("shine", Transform.Position + new Vector3(0, 1, 0));
        }, RevealTime);
    }
}
