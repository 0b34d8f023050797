/*
 * Turns touches at the mouth into meals, and meals into growth. The triggers hooked up by SetSize
 * lead to EatEnemy, EatGrade or UseSkill; gains go through UpdateFishValue, which asks
 * JudgeLevelUp whether to grow. LevelUp starts the growth and FinishGrowing asks again, so one
 * large meal can climb several levels in turn. isEating, isBeingEat and isLevelUp keep these steps
 * apart, and colliders go off for a bite or a growth until nothing holds them any more.
 * CurFishLevel has to be set before SetSize, since the size is looked up by it.
 */
using System.Collections;
using Quib;

namespace DiviveZeri.ZoraZav;

// This half is what it eats, and what becomes of it.
public sealed partial class CEatFishFish
{
    private const float LittleSeconds = 0.5f;
    /// <summary>
    /// Shorter than LittleSeconds, so a little fish has reached the mouth before the timer in
    /// EatGrade digests it.
    /// </summary>
    private const float SlurpSeconds = 0.16f;
    private const float GrowSeconds = 0.5f;
    private const float EvolveSeconds = 1;
    private const float EvolveFrom = 0.7f;
    private const float PullPerSize = 0.8f;
    private const float PullSeconds = 1;
    private const float ViewPerSize = 0.6f;
    private const float View = 10;

    /// <summary>
    /// Swallowed but not yet counted; Digest adds their worth and empties the list.
    /// </summary>
    private readonly List<CEatFishGrade> listLittleFish = [];
    private bool isEatingAnim;
    private bool isRepeatLevelUp;
    private Routine? closing;

    /// <summary>What decides who eats whom. It is shown as many times as large as the level says.</summary>
    [field: NotStored] public int fishValue { get; private set; }

    public override int Strength => fishValue;

    /// <summary>Nobody comes between the player and the boss any more, and neither bites nor grows.</summary>
    private bool IsInDuel => IsPlayer && Manager.isEnterBoss;

    /// <summary>Swims onto another fish, and the other towards it.</summary>
    public void EatEnemy(CEatFishFish prey)
    {
        if (FishType == EFishType.NormalEnemy && prey.FishType == EFishType.Boss) return;
        isEating = true;
        prey.isBeingEat = true;
        if (Manager.isInTut) Manager.StepTut();
        OnStartEat();
        prey.SetDisplayLayer(true);
        prey.HideFightUI();
        // Both lose their colliders, so that neither bites nor is bitten again on the way.
        SetAllCollider(prey.Object, false);
        SetAllCollider(Object, false);

        // Two that never swim by themselves meet all the same.
        var haste = speed + prey.speed;
        // Each covers its part of the way at its own speed. With speeds 3 and 1 and 8 units
        // between them, share is 0.75 and they meet after 2 seconds, the eater having swum 6 units
        // and the prey 2.
        var (share, pace) = haste > 0 ? (speed / haste, haste) : (0.5f, 1);
        var meeting = Vector3.Lerp(Transform.Position, prey.Transform.Position, share);
        var seconds = Vector3.Distance(Transform.Position, prey.Transform.Position) / pace;
        // The prey takes on the eater's slant, mirrored when the two face opposite ways, so that
        // they lie on one line.
        var tilt = Maths.Angle(Transform.Right, prey.Transform.Right) < 90 ? Transform.Euler.Z : -Transform.Euler.Z;
        prey.Transform.KillTweens();
        prey.Transform.MoveTo(meeting, seconds);
        prey.Transform.TurnTo(prey.Transform.Euler with { Z = tilt }, seconds);
        prey.Transform.ScaleTo(new Vector3(0.5f, 0.5f, 1), seconds);
        Transform.MoveTo(meeting, seconds).Ease(Ease.Linear).OnDone(() =>
        {
            OnExitEat();
            isEating = false;
            // Comes before the value changes, so the bite is weighed against what the player was
            // worth until now. The eater has to be noted before Dead, which calls CheckGame.
            if (IsPlayer) Manager.FeelBite(prey);
            else if (prey.IsPlayer) Manager.eater = this;
            if (prey.FishType != EFishType.Boss) UpdateFishValue(fishValue + prey.fishValue);
            // The new value may just have begun a growth; then FinishGrowing gives the colliders
            // back instead.
            if (!isLevelUp && !IsInDuel) SetAllCollider(Object, true);
            Log.Info($"{prey.Name}死亡");
            prey.Dead();
        });
    }

    public void EatGrade(CEatFishGrade pickUp)
    {
        SetAllCollider(pickUp.Object, false);
        pickUp.isTaken = true;
        switch (pickUp.gradeType)
        {
            case EGradeType.GradeChen:
                // Times here, plus in the next case: at 20 with a grade of 3 this makes 60, the
                // other 23.
                Take(fishValue * pickUp.gradeValue);
                break;
            case EGradeType.GradeJia:
                Take(fishValue + pickUp.gradeValue);
                break;
            case EGradeType.LittleFish:
                listLittleFish.Add(pickUp);
                pickUp.Transform.MoveTo(Size is { eatTrigger2D: { } mouth } ? mouth.Transform.Position : Transform.Position, SlurpSeconds);
                pickUp.Transform.ScaleTo(0.2f, SlurpSeconds);
                break;
        }

        // While the mouth routine runs, it digests at its own end and no timer is needed.
        if (!isEatingAnim) CallLater(Digest, LittleSeconds);

        void Take(int value)
        {
            Shake(HapticType.MediumImpact);
            PlaySfx("Bubble_Get_Score");
            UpdateFishValue(value);
            pickUp.Dead();
        }
    }

    public void UpdateFishValue(int value)
    {
        // Needs the old value, so it runs before the change. The first value, set from zero, shows
        // no gain.
        if (IsPlayer && fishValue > 0) Manager.ShowGain(value - fishValue);
        fishValue = value;
        JudgeLevelUp();
        if (IsPlayer) Manager.UpdateProgress(value);
        if (currentfight != null) currentfight.SetNum(value * Manager.LevelConfig.MG, false);
    }

    /// <summary>Grows if it is strong enough. While it grows it waits; then it asks again.</summary>
    public bool JudgeLevelUp()
    {
        // A nextgrade below 1 marks a level that leads no further. What is gained during a growth
        // is not lost: it is in fishValue, and FinishGrowing asks again.
        if (CurFishLevel.nextgrade < 1 || isLevelUp || IsInDuel) return false;
        // Tells whether another growth will follow this one. With thresholds of 10, 30 and 60 and
        // a value of 35, the first growth is marked and the second is not, so sound, effect and
        // zoom come once, at the end.
        isRepeatLevelUp = RowOf(CurFishLevel.id + 1) is { nextgrade: >= 1 } next && fishValue >= next.nextgrade;
        if (fishValue < CurFishLevel.nextgrade || RowOf(CurFishLevel.nextid) is not { } row) return false;
        LevelUp(row);
        return true;
    }

    public void LevelUp(sFishLevelConfig row)
    {
        isLevelUp = true;
        SetAllCollider(Object, false);
        if (!IsPlayer)
        {
            // The others keep their look and only change in scale: a row with 150 gives 1.5.
            CurFishLevel = row;
            Transform.ScaleTo(new Vector3(row.scale / 100f, row.scale / 100f, 1), GrowSeconds).OnDone(FinishGrowing);
            return;
        }

        // Still reckons with the level it is leaving: an id three above groupid pulls within a
        // radius of 2.4.
        LevelUpSkill((CurFishLevel.id - CurFishLevel.groupid) * PullPerSize);
        // The old size must let go of its handlers before CurFishLevel changes, because Size would
        // then find the new one.
        if (Size is { } before)
        {
            if (before.goLeve != null) before.goLeve.SetActive(false);
            if (before.eatTrigger2D != null) before.eatTrigger2D.onTriggerEnter -= ONTriggerEnter;
            if (before.preEatTrigger2D != null) before.preEatTrigger2D.onTriggerEnter -= ONPreTriggerEnter;
        }

        CurFishLevel = row;
        if (!isRepeatLevelUp)
        {
            Shake(HapticType.MediumImpact);
            PlaySfx("Bubble_FishGrow");
            PlayVfx("EF_ZoraZav_EatFishEvolute", 1.2f, Transform.Position);
        }

        SetSize();
        SetMotion();
        if (_skeletonAnim != null) _skeletonAnim.Switch();
        Transform.LocalScale = new(EvolveFrom, EvolveFrom, 1);
        Transform.Euler = Vector3.Zero;
        Transform.ScaleTo(Vector3.One, EvolveSeconds).Ease(Ease.CubicOut).OnDone(() =>
        {
            // An id three above groupid gives a view of 11.8. In the duel AnnounceBoss has set the
            // view, and it stays.
            if (!isRepeatLevelUp && !IsInDuel && Root.Any<CameraMgr>() is { } cameras)
                cameras.ZoomWith2D((CurFishLevel.id - CurFishLevel.groupid) * ViewPerSize + View, 0.5f);
            FinishGrowing();
        });
    }

    /// <summary>Pulls in what it can eat, each time it grows.</summary>
    public void LevelUpSkill(float range)
    {
        Transform.Euler = Vector3.Zero;
        Pull(range);
    }

    public void UseSkill(CProps props)
    {
        SetAllCollider(props.Object, false);
        // Held for the second that the pull takes; JudegCanMove refuses meanwhile. Props other
        // than a magnet are simply used up.
        isEating = true;
        Transform.Euler = Vector3.Zero;
        if (props is CMagnet magnet)
        {
            Pull(magnet.skillRange);
            Shake(HapticType.MediumImpact);
            PlaySfx("magnetAttract");
            PlayVfx("EF_ZoraZav_EatFish_Magnet", 0.8f, Transform.Position);
        }

        CallLater(() => isEating = false, PullSeconds);
        props.Dead();
    }

    /// <summary>It was eaten.</summary>
    public void Dead()
    {
        Object.SetActive(false);
        HideFightUI();
        if (input != null)
        {
            // Otherwise a touch would still steer a fish that is gone.
            input.onPointerDown = null;
            input.onDrag = null;
        }

        // An ordinary fish may vanish without the game being checked. The argument tells the
        // boss's end from the player's.
        if (FishType != EFishType.NormalEnemy) Manager.CheckGame(FishType == EFishType.Boss);
    }

    public static void SetAllCollider(SceneObject target, bool on)
    {
        // Treats all it finds alike: a collider that was off by itself comes on with the rest.
        foreach (var part in target.GetAllBelow<Collider2D>()) part.Enabled = on;
    }

    public void OnStartEat()
    {
        if (IsPlayer)
        {
            PlaySfx("Bubble_EatFish");
            Shake(HapticType.MediumImpact);
        }

        OpenMouth(true);
    }

    public void OnExitEat()
    {
        OpenMouth(false);
        if (Size is { eatTrigger2D: { } mouth }) PlayVfx("ZoraZav_Bubble_chiyu", 1.2f, mouth.Transform.Position);
    }

    public void OnStartEatGrade() => EatLittle(true);

    public void OnEndEatGrade() => EatLittle(false);

    private void EatLittle(bool on)
    {
        if (!IsPlayer || _skeletonAnim == null) return;
        _skeletonAnim.IsEatGrade = on;
        OpenMouth(on);
    }

    /// <summary>Something is at its mouth.</summary>
    private void ONTriggerEnter(Collider other)
    {
        if (isBeingEat) return;
        var found = other.Object;
        // Colliders with these two names can hang below a fish, and GetAbove would take touching
        // them for touching the fish itself. Asking for strictly less also keeps a fish from
        // eating itself.
        if (found.GetAbove<CEatFishFish>() is { } fish && found.Name is not ("SearchRange" or "moutht1") && !fish.isBeingEat && fish.fishValue < fishValue)
        {
            Log.Info($"{fish.Name}被吃");
            EatEnemy(fish);
        }

        // The others take little fish only; grades that add or multiply, and props, are for the
        // player.
        if (found.GetAbove<CEatFishGrade>() is { } pickUp && (IsPlayer || pickUp.gradeType == EGradeType.LittleFish)) EatGrade(pickUp);
        if (IsPlayer && found.GetAbove<CProps>() is { } props) UseSkill(props);
    }

    /// <summary>Something is close to its mouth.</summary>
    private void ONPreTriggerEnter(Collider other)
    {
        if (other.Object.Get<CEatFishGrade>() is { gradeType: EGradeType.LittleFish } && !isEatingAnim && !isEating)
            StartRoutine(EatLittleFish());
        // Get looks at the touched object itself and not above it, so a part hanging below a fish
        // does not open the mouth.
        if (other.Object.Get<CEatFishFish>() is not { FishType: EFishType.NormalEnemy }) return;
        OnStartEat();
        // Each new fish nearby starts the second afresh, or the mouth would shut on the earlier
        // one's time.
        if (closing != null) closing.Stop();
        closing = StartRoutine(Close());

        IEnumerator EatLittleFish()
        {
            isEatingAnim = true;
            OnStartEatGrade();
            yield return LittleSeconds;
            OnEndEatGrade();
            Digest();
            isEatingAnim = false;
        }

        IEnumerator Close()
        {
            yield return 1;
            // During a bite the mouth is left open, as EatEnemy closes it on meeting.
            if (!isEating) OnExitEat();
        }
    }

    /// <summary>Counts the little fish that were swallowed.</summary>
    private void Digest()
    {
        // The timer, the mouth routine and a pull may all call this; because the list is emptied,
        // whoever comes first counts the fish and the rest find nothing.
        foreach (var fish in listLittleFish.ToArray())
        {
            UpdateFishValue(fishValue + fish.gradeValue);
            fish.Dead();
        }

        listLittleFish.Clear();
    }

    private void Pull(float range)
    {
        // Sets, because something with several colliders is found several times and would be
        // counted as often.
        var pickUps = new HashSet<CEatFishGrade>();
        var prey = new HashSet<CEatFishFish>();
        foreach (var near in World.Physics2D.OverlapAll(Probe.Ball(range), Transform.Position with { Z = 0 }))
        {
            if (near.Object.GetAbove<CEatFishGrade>() is { } pickUp) pickUps.Add(pickUp);
            if (near.Object.GetAbove<CEatFishFish>() is { isBeingEat: false } fish && fish != this) prey.Add(fish);
        }

        foreach (var pickUp in pickUps)
        {
            SetAllCollider(pickUp.Object, false);
            pickUp.isTaken = true;
            pickUp.Transform.MoveTo(Transform.Position, PullSeconds).OnDone(() =>
            {
                // Little fish already swallowed count before a multiplier does: 20 with 5 in the
                // belly, doubled, makes 50 and not 45.
                Digest();
                EatGrade(pickUp);
            });
        }

        foreach (var fish in prey.Where(fish => fish.fishValue < fishValue))
        {
            // Marked at once though counted a second later, so that no other mouth takes it and it
            // can no longer bite.
            fish.isBeingEat = true;
            SetAllCollider(fish.Object, false);
            fish.SetDisplayLayer(true);
            fish.Transform.KillTweens();
            fish.Transform.ScaleTo(new Vector3(0.1f, 0.1f, 1), PullSeconds);
            fish.Transform.MoveTo(Transform.Position, PullSeconds).OnDone(() =>
            {
                UpdateFishValue(fishValue + fish.fishValue);
                fish.Dead();
            });
        }
    }

    private void SetSize()
    {
        if (Size is not { } size) return;
        top = size.top;
        if (size.goLeve != null) size.goLeve.SetActive(true);
        // Taken off again in LevelUp. Running this twice for the same size would make each touch
        // count twice.
        if (size.eatTrigger2D != null) size.eatTrigger2D.onTriggerEnter += ONTriggerEnter;
        if (IsPlayer && size.preEatTrigger2D != null) size.preEatTrigger2D.onTriggerEnter += ONPreTriggerEnter;
    }

    private void FinishGrowing()
    {
        // Has to be cleared before JudgeLevelUp, which refuses while it is set. If the fish grows
        // again, LevelUp switches the colliders off once more.
        isLevelUp = false;
        if (!isEating && !isBeingEat && !IsInDuel) SetAllCollider(Object, true);
        JudgeLevelUp();
    }

    /// <summary>
    /// Null when this kind has no such row, and then JudgeLevelUp lets the fish stay as it is.
    /// </summary>
    private sFishLevelConfig? RowOf(int id) => listLevelCsv.Find(row => row.id == id);
}
