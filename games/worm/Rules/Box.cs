using System.Collections;
using Quib;

namespace DiviveZeri.JaroGridWorm;

/// <summary>Can be pushed, and falls.</summary>
public sealed class Box : GridMono
{
    /// <summary>What falls farther is gone.</summary>
    public const int Bottomless = 20;

    public const float FallTime = 0.05f;

    private const float LandTime = 0.05f;

    private bool isGone;

    /// <summary>It is on its way down.</summary>
    public bool isDroping { get; private set; }

    /// <summary>Not any more once it falls out of the level, although one sees it for a moment yet.</summary>
    public override bool IsShown
    {
        get => !isGone;
        set
        {
            isGone = !value;
            rotator!.Object.SetActive(value);
        }
    }

    /// <summary>A row of boxes can be pushed if there is room behind it.</summary>
    public bool CanMove(Cell dir) => gridMgr.At(gridIndex + dir) is not { } next || (next is Box box && box.CanMove(dir));

    public void Move(Cell dir)
    {
        if (gridMgr.At(gridIndex + dir) is Box next) next.Move(dir);
        gridMgr.Remove(this);
        RenderMoveTo(gridIndex + dir);
        gridMgr.TryAdd(gridIndex, this, force: true);
        StartRoutine(Drop());
    }

    /// <summary>Comes down if nothing holds it.</summary>
    public void Drop2()
    {
        if (!isDroping && !isGone) Fall();
        gridMgr.UpdateDici();
    }

    public override void KillCo()
    {
        base.KillCo();
        isDroping = false;
    }

    private IEnumerator Drop()
    {
        if (isDroping) yield break;
        isDroping = true;
        yield return StepTime;
        isDroping = false;
        Drop2();
    }

    private void Fall()
    {
        var depth = 0;
        while (depth < Bottomless && gridMgr.At(gridIndex + Cell.Down * (depth + 1)) is null or Dici) depth++;
        if (depth == 0) return;
        gridMgr.Remove(this);
        RenderMoveTo(gridIndex + Cell.Down * depth, depth * FallTime, ease: Ease.QuadIn);
        isGone = depth == Bottomless;
        // Its place is taken from now on, not when it gets there. Far below the level it holds nobody.
        if (!isGone) gridMgr.TryAdd(gridIndex, this);
        if (Object.IsActive) StartRoutine(Land(depth));
    }

    private IEnumerator Land(int depth)
    {
        isDroping = true;
        yield return depth * FallTime + LandTime;
        isDroping = false;
        if (isGone)
        {
            IsShown = false;
            yield break;
        }

        Root.Any<VibrationMgr>()!.PlayPreset(HapticType.MediumImpact);
        Root.Any<QuibSfxMgr>()!.PlaySfxForAWhile($"Body Drop {World.Dice.Range(1, 6)}", 2);
        World.Effects.Play("dust", Transform.Position + new Vector3(0, -0.45f, -0.5f), 0.5f);
    }
}
