/*
 * Makes the snake longer by meals and shorter by blades. Eat starts a routine that sends a bulge
 * down the rings of the tube, and AddPart puts a new part in front of the tail when it arrives.
 * CutSnake hands all parts from an index on to a BrokenSnake and closes the rest with a new tail.
 * Both change spineList first, then set support and speed, and then call Rebuild and SetSnake.
 */
using System.Collections;

namespace VoduduvIdevar;

// Meals and blades.
public sealed partial class Snake
{
    private const float BulgeStep = 0.03f, LeastCutSpeed = 9, MealMass = 0.5f;

    /// <summary>Where meals are on their way, in rings; -1 when one has arrived.</summary>
    private readonly List<int> growBodyIndexList = [];

    /// <summary>
    /// The ring where a new part has just come in, or -1, and the number of parts grown so far,
    /// which a cut does not lower.
    /// </summary>
    private int newBodyIndex = -1, newSnakeLength;

    /// <summary>How long it is as soon as all that it has eaten has arrived.</summary>
    public int Length => spineList.Count + growBodyIndexList.Count(static at => at >= 0);

    public void Eat(SceneObject food)
    {
        StartRoutine(SnakeGrowIE());
        FlyScore += food.Get<Food>() is { IsDestroyed: false } meal ? meal.flyScore : 1;
        World.Effects.Play("hearts", food.Transform.Position, 1.4f);
        food.SetActive(false);
        PlayEatAudioEffect();
        head.Object.Feel(Mood.Grin);
        hasEaten = 0.5f;
    }

    public void SnakeGrow() => StartRoutine(SnakeGrowIE());

    public void PlayEatAudioEffect() => World.Sounds.Play(eatEffectClip);

    /// <summary>A meal runs down the body; when it arrives there is one part more.</summary>
    public IEnumerator SnakeGrowIE()
    {
        // The slot stays this meal's own until it arrives. Others may be under way, so finished
        // slots are set to -1, and the list is cleared when none is left; removing one would shift
        // the rest.
        growBodyIndexList.Add(0);
        var place = growBodyIndexList.Count - 1;
        // With growAroundBodyCount 10 it moves 5 rings each 0.03 seconds, so 100 rings take 0.6.
        // RingCount is read anew each time, so a cut shortens the way.
        for (var i = 0; i < bodyRenderer.RingCount; i += Math.Max(1, growAroundBodyCount / 2))
        {
            growBodyIndexList[place] = i;
            yield return Wait.Seconds(BulgeStep);
        }

        growBodyIndexList[place] = -1;
        if (growBodyIndexList.TrueForAll(static at => at < 0)) growBodyIndexList.Clear();
        // AddPart needs the tail and the part before it.
        if (isDead || spineList.Count < 2) yield break;
        AddPart();
        yield return Wait.Seconds(0.1f);
        newBodyIndex = -1;
    }

    /// <summary>What lies behind falls off. Right behind the head that is the end.</summary>
    public void CutSnake(int index)
    {
        // An index past the end belongs to a part already gone. It has to be 1 or more, as the
        // last part left is turned into the tail.
        if (isDead || index >= spineList.Count) return;
        var removed = spineList.Count - index;
        World.Sounds.Play("chop");
        World.Effects.Play("hit", spineList[index].Node.Place + new Vector3(2, 0, 0), 2);
        var piece = World.Instantiate(brokenSnakeTemplate, spineList[index].Transform.Position, parent: Level.Transform);
        piece.SetActive(true);
        var broken = piece.Get<BrokenSnake>()!;
        // Has to be done before InitSnakeBody, which collects the nodes from the children of
        // broken.root and then destroys the parts.
        foreach (var part in spineList[index..])
        {
            part.isDead = true;
            part.InitContactCount();
            part.Transform.SetParent(broken.root);
        }

        spineList.RemoveRange(index, removed);
        broken.InitSnakeBody(chain.Distance);

        // A new tail closes what is left.
        var last = spineList[^1];
        var tail = MakePart(SnakeTailTemplate, last.Node.Place);
        tail.Node.Velocity = last.Node.Velocity;
        spineList[^1] = tail;
        last.Object.Destroy();

        var count = spineList.Count;
        minContactGroundBodyCount = SupportFor(count);
        // With 14 parts cut at 10, speed is divided by four times addSpeedMul, but stays at 9 or
        // more. With fewer than 10 left it is their number, at least 5.
        speed = count >= 10 ? MathF.Max(speed / (addSpeedMul * removed), LeastCutSpeed) : Math.Max(count, 5);
        Rebuild();
        SetSnake();
        UpdateContactGroundCount();
        // At most two parts are left. Dying comes last, when the remaining body is whole again.
        if (index <= 2)
        {
            Die(Loss.Cut);
            return;
        }

        head.Object.Feel(Mood.Surprised);
        hasEaten = 0.6f;
    }

    private void AddPart()
    {
        var tail = spineList[^1];
        var before = spineList[^2];
        // The small push along Z keeps the direction valid when both parts lie on the same spot.
        var way = Vector3.Normalize(tail.Node.Place - before.Node.Place + new Vector3(0, 0, 1e-3f));
        var part = MakePart(snakeBodyTemplate, before.Node.Place + way * (0.6f * chain.Distance));
        // The tail stays last among the children, as it does in spineList.
        tail.Transform.SetAsLast();
        spineList.Insert(spineList.Count - 1, part);
        newSnakeLength++;
        minContactGroundBodyCount = SupportFor(spineList.Count);
        // The factor is held at 1 or more, so growing does not slow the snake: 1.1 times 0.86
        // would be 0.946 and counts as 1.
        speed *= MathF.Max(addSpeedMul * speedAddCurve.At(newSnakeLength / (float)maxSnakeBodyCount), 1);
        // Taken before Rebuild, so it counts the old rings: 100 of them with 10 to a part give 95.
        newBodyIndex = bodyRenderer.RingCount - growAroundBodyCount / 2;
        Rebuild();
        SetSnake();
        World.Sounds.Play("fish grow", 0.7f);
    }

    private SnakeBody MakePart(SceneObject template, Vector3 place)
    {
        var made = World.Instantiate(template, place, parent: root);
        made.SetActive(true);
        var part = made.Get<SnakeBody>()!;
        part.snakeController = this;
        // Both places are set alike, so the part does not seem to come from somewhere else in its
        // first step. The caller puts it into spineList.
        part.Node.Place = part.Node.Last = place;
        return part;
    }
}
