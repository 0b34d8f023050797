/*
 * Carries a step from the key press to rest: Move tests it, has the board take a snapshot, changes
 * the cells and starts Settle or GoHome. Until Settle ends, or TakeBack or OnGameBegin steps in,
 * canInput stays false. Init must come first, since it fetches the managers used here. Parts leave
 * the board before they change cells and are entered again afterwards, because GridMgr removes a
 * piece by the cell it stands in.
 */
using System.Collections;
using Quib;

namespace DiviveZeri.JaroGridWorm;

/// <summary>Crawls where the player sends it. It falls as one piece, and rests on whatever any of its parts touches.</summary>
public sealed partial class Worm : QuibMono
{
    private const int Bottomless = Box.Bottomless;
    private const float HeadDelay = 0.03f;
    private const float RestAfterMove = 0.05f;
    private const float RestAfterMeal = 0.01f;

    /// <summary>From the head to the tail.</summary>
    public List<WormPart> partList = [];

    /// <summary>What it grows by.</summary>
    public WormPart? wormPartTemplate;

    /// <summary>-1 lets the level choose.</summary>
    public int skinIndex = -1;

    /// <summary>
    /// Set by ProgressMgr.FireFailRun and cleared when GridMgr reverts; it also ends the loop in
    /// Settle.
    /// </summary>
    public bool isDead;

    private GridMgr board = null!;
    private QuibSfxMgr sounds = null!;
    private VibrationMgr device = null!;
    private ProgressMgr flow = null!;
    private Routine? work;

    /// <summary>It is not busy with a move.</summary>
    public bool canInput { get; private set; } = true;

    public WormPart head => partList[0];

    public WormPart tail => partList[^1];

    /// <summary>Once, however often its level begins anew.</summary>
    public void Init()
    {
        if (so != null) return;
        board = Root.Manager<GridMgr>()!;
        sounds = Root.Any<QuibSfxMgr>()!;
        device = Root.Any<VibrationMgr>()!;
        flow = Root.Manager<ProgressMgr>()!;
        ChooseSkin();
        SyncSpriteRender();
    }

    public void OnGameBegin()
    {
        work?.Stop();
        foreach (var part in partList) part.Appear();
        if (Root.Any<CameraMgr>() is { } cameras)
        {
            cameras.target = head.rotator;
            cameras.CamAnim();
        }

        if (Root.Any<BgMgr>() is { } background) background.BgAnim();
        canInput = true;
    }

    public void Move(Cell dir)
    {
        if (!canInput) return;
        // Thorns whose cover has moved away must be back on the board before CanMove and the fall
        // look at it.
        board.UpdateDici();
        if (!CanMove(dir, out var other))
        {
            head.HeadPlayCannotMoveAnim(dir);
            Play("Mining", 1, 3);
            return;
        }

        canInput = false;
        if (GetAbove<GridWormQuibLevel>() is var level && level != null) level.StopShowing();
        // Comes before any change, and only for a step that is allowed, so a refused one costs no
        // undo.
        board.TakeSnapshot();
        switch (other)
        {
            case Food food:
                Eat(food);
                SyncSpriteRender();
                work = StartRoutine(Settle(0.15f, RestAfterMeal, boxes: false));
                return;
            case WinPort home:
                work = StartRoutine(GoHome(dir, home));
                return;
            case Box box:
                // The box has to leave its cell first, or TryAdd would refuse the head there.
                box.Move(dir);
                break;
        }

        // A Hazard has no case above: the head crawls into it, and TryAdd in SyncGridInfo2 then
        // calls Die.
        SyncGridInfo1();
        Crawl(head.gridIndex + dir, 0);
        SyncGridInfo2();
        SyncSpriteRender();
        work = StartRoutine(Settle(0.1f, RestAfterMove, boxes: true));
        sounds.PlaySfxForAWhile("default_ui_click", 2);
    }

    /// <param name="other">What is there.</param>
    public bool CanMove(Cell dir, out GridMono? other)
    {
        // A wall or its own body refuses the step. Into an empty cell only Up can fail: parts at
        // (2,3), (2,2), (2,1) hang straight and cannot climb, but with the last at (3,2) they can.
        // A lone head cannot either.
        if (board.TryGet(head.gridIndex + dir, out other)) return other is Food or Hazard or WinPort || (other is Box box && box.CanMove(dir));
        // Upwards it needs something to push off from: a part that does not lie straight below the one before it.
        return dir != Cell.Up || partList.Where((part, i) => i > 0 && part.gridIndex != partList[i - 1].gridIndex + Cell.Down).Any();
    }

    /// <summary>Undo: also after a bad end.</summary>
    public void TakeBack()
    {
        if (flow.state is "fail" or "transition")
        {
            flow.KillEndCo();
            flow.Fire("tBack");
        }
        else if (!canInput || flow.state is not ("running" or "gamePre"))
        {
            return;
        }

        // A routine left running would go on moving parts after the board is restored. Since it
        // can no longer free canInput, that is done below.
        work?.Stop();
        board.RevertSnapshot();
        SyncSpriteRender();
        canInput = true;
    }

    /// <param name="sound">Its name, which goes on with a number between the two.</param>
    public void Die(string sound, int first, int last)
    {
        flow.FireFailRun();
        SyncHead(so!.lose);
        if (sound != "") Play(sound, first, last);
    }

    protected override void OnUpdate()
    {
        if (so != null) Blink();
        // Eating puts a new part at the head, so the target is set anew each time. Init fills flow
        // before so, which makes so the guard for both.
        if (so != null && flow.state is "running" or "gamePre" && Root.Any<CameraMgr>() is { } cameras) cameras.target = head.rotator;
    }

    private void Play(string sound, int first, int last) => sounds.PlaySfxForAWhile($"{sound} {World.Dice.Range(first, last + 1)}", 2);

    private void SyncGridInfo1()
    {
        foreach (var part in partList) board.Remove(part);
    }

    private void SyncGridInfo2()
    {
        foreach (var part in partList) board.TryAdd(part.gridIndex, part);
    }

    /// <summary>Each part goes where the one before it was.</summary>
    private void Crawl(Cell to, float delay)
    {
        // Runs from the tail because RenderMoveTo changes gridIndex at once. With parts at x = 3,
        // 2, 1 and a step right, the tail takes 2, the middle 3, and last the head 4.
        for (var i = partList.Count - 1; i > 0; i--) partList[i].RenderMoveTo(partList[i - 1].gridIndex, delay: delay);
        head.RenderMoveTo(to, delay: HeadDelay);
    }

    /// <summary>A new head comes out of the old one.</summary>
    private void Eat(Food food)
    {
        // TryAdd below refuses a cell that still holds food.
        board.Remove(food);
        head.hasingFood = false;
        var grown = World.Instantiate(wormPartTemplate!, Transform);
        grown.Object.SetActive(true);
        grown.gridIndex = head.gridIndex;
        partList.Insert(0, grown);
        board.TryAdd(food.gridIndex, grown);
        food.Object.SetActive(false);
        grown.RenderMoveTo(food.gridIndex);
        // Later snapshots now include it. It has none for this move, so undoing the meal makes it
        // vanish.
        board.allList.Add(grown);
        device.PlayPreset(HapticType.SoftImpact);
        Play(so!.voice != "" ? so.voice : so.isDog ? "Dog bark" : "Cat meow", 3, 5);
        if (Root.Any<QuibVfxMgr>() is { } effects)
            effects.PlayVfxForAWhile("EF_gougouchong_chirousuixie", 1.5f, food.Transform.Position + new Vector3(0, 0, -1));
        SyncHead(so.eat);
    }

    private IEnumerator Settle(float wait, float rest, bool boxes)
    {
        if (boxes) device.PlayPreset(HapticType.LightImpact);
        yield return wait;
        do
        {
            // Worm and boxes fall in turn until the worm is held. A bottomless fall never finds a
            // hold, but Die sets isDead and so ends the loop.
            yield return Drop2();
            if (boxes) board.SyncBox();
        }
        // It may have stood on a box that has just lost its hold.
        while (boxes && !isDead && partList.Min(FreeBelow) > 0);
        board.UpdateDici();
        yield return rest;
        canInput = true;
    }

    /// <summary>Falls as far as nothing holds any part.</summary>
    private IEnumerator Drop2()
    {
        // The part with the least room decides for all: with 3 and 1 cells free, the worm falls 1.
        var depth = partList.Min(FreeBelow);
        if (depth == 0)
        {
            yield return null;
            yield break;
        }

        // Hazards do not stop a fall, so each cell passed is checked, not just the last. For depth
        // 2, a part at (4,5) looks at (4,4) and (4,3). This needs the cells from before the fall.
        var isHurt = partList.Exists(part => Enumerable.Range(1, depth).Any(down => board.At(part.gridIndex + Cell.Down * down) is Hazard));
        SyncGridInfo1();
        foreach (var part in partList) part.RenderMoveTo(part.gridIndex + Cell.Down * depth, depth * Box.FallTime, ease: Ease.QuadIn);
        if (depth == Bottomless)
        {
            Die("", 0, 0);
            sounds.PlaySfxForAWhile("Zipper_02", 2);
        }
        else
        {
            device.PlayPreset(HapticType.MediumImpact);
            Play("Body Drop", 1, 5);
        }

        yield return 0.05f;
        if (isHurt) Die("", 0, 0);
        yield return 0.05f;
        SyncGridInfo2();
        SyncSpriteRender();
    }

    private int FreeBelow(WormPart part)
    {
        // Its own parts and hazards count as free. Over a wall at y = 0, a part at y = 3 gets 2.
        var depth = 0;
        while (depth < Bottomless && board.At(part.gridIndex + Cell.Down * (depth + 1)) is not (Wall or Box or Food or WinPort)) depth++;
        return depth;
    }

    /// <summary>It crawls in, and is gone part by part.</summary>
    private IEnumerator GoHome(Cell dir, WinPort home)
    {
        if (Root.Any<CameraMgr>() is { } cameras)
        {
            cameras.CamAnim2();
            cameras.GoTo(home.Transform.Position);
        }

        if (Root.Any<BgMgr>() is { } background)
        {
            background.BgAnim2();
            background.GoTo(home.Transform.Position);
        }

        if (Root.Any<UIMgr>() is { } keys) keys.PutAway();
        // They are not entered again, as the head now shares the cell of the home.
        SyncGridInfo1();
        Crawl(head.gridIndex + dir, 0.05f);
        SyncSpriteRender();
        flow.FireWinRun();
        SyncHead(so!.win);
        yield return 0.6f;
        // Each round pulls the parts behind one cell on, so the next always stands in the doorway
        // when its turn comes. The list itself stays whole.
        for (var gone = 0; gone < partList.Count; gone++)
        {
            var part = partList[gone];
            for (var i = partList.Count - 1; i > gone; i--) partList[i].RenderMoveTo(partList[i - 1].gridIndex);
            device.PlayPreset(HapticType.SoftImpact);
            yield return 0.08f;
            part.Disappear();
        }

        // It looks out of the window once more.
        var house = home.rotator;
        if (house == null) yield break;
        head.Greet(house.Position);
        World.Effects.Play("hearts", house.Position + new Vector3(0, 0.5f, -2));
    }
}
