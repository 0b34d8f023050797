/*
 * Dresses the worm. ChooseSkin sets the skin, which must be there before SyncSpriteRender shapes
 * the parts and picks the head's face; that has to run again after parts move or grow. SyncHead
 * then lays another face over it, and Blink counts down between blinks.
 */
using System.Collections;

namespace DiviveZeri.JaroGridWorm;

public sealed partial class Worm
{
    private const float BlinkTime = 0.08f;

    private readonly Dice dice = new(1);
    private float untilBlink = 2;

    /// <summary>Its skin, once the level has begun.</summary>
    public WormSkinSo? so { get; private set; }

    /// <summary>Gives each part the look of its shape.</summary>
    public void SyncSpriteRender()
    {
        for (var i = 0; i < partList.Count; i++)
        {
            var previous = i > 0 ? partList[i - 1] : null;
            var next = i < partList.Count - 1 ? partList[i + 1] : null;
            var part = partList[i];
            part.UpdateState(previous, next, i == 0 ? EWormPart.Head : next == null ? EWormPart.Tail : EWormPart.Body);
            if (so!.GetRandomByType(part.eType, part.eNear1, part.eNear2, dice) is { } skin) part.UpdateRender(skin);
            // So that a shape always looks the same.
            dice.State = (ulong)(100 * (int)part.eNear2 + (int)part.eNear1 + 200);
        }

        head.hasingFood = Array.Exists(Cell.Sides, side => board.At(head.gridIndex + side) is Food);
        if ((isDead ? so!.lose : head.hasingFood ? so!.eat : so!.face) is var look && look != null) head.Show(look);
    }

    /// <summary>Another face, until the next move.</summary>
    public void SyncHead(SceneObject? face) => StartRoutine(ChangeFace(face), rests: false);

    private IEnumerator ChangeFace(SceneObject? face)
    {
        // Waits so that the SyncSpriteRender which Move calls right after Eat sets its face first;
        // isDead is read after the wait, so a death meanwhile wins.
        yield return null;
        if ((isDead ? so!.lose : face) is var look && look != null) head.Show(look);
    }

    private void ChooseSkin()
    {
        var skins = Root.Manager<WormSkinMgr>()!.soList2;
        // An index outside the list, such as -1, falls to dice seeded with the level number, so a
        // level keeps its skin.
        so = skins[skinIndex >= 0 && skinIndex < skins.Count ? skinIndex : new Dice((ulong)Root.levelIndex).Range(0, skins.Count)];
    }

    private void Blink()
    {
        if ((untilBlink -= Clock.Delta) > 0) return;
        untilBlink = World.Dice.Range(1.5f, 4);
        head.Blink(BlinkTime);
    }
}
