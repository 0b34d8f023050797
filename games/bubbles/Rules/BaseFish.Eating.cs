/*
 * Lets a fish eat others and take pick-ups. DetectFish reports whom the mouth touches, ProgressEat
 * decides and Eat carries it out. Item messages arrive in HandleItemMsg, wait in WaitFinishEat
 * while a meal is under way, and take effect in Take. Both ways stop the fish with SwitchToEat, so
 * they have to end in SwitchToMove, or in Evolute, which calls it later. The boss as a meal ends
 * in Feast instead.
 */
using System.Collections;
using Quib;

namespace DiviveZeri.ZoraZav.Bubble;

// This half is what it eats and picks up.
public sealed partial class BaseFish
{
    /// <summary>
    /// Take waits just as long, so the number changes when fish and item have met.
    /// </summary>
    private const float PickUpSeconds = 0.5f;
    private const float MagnetPause = 1.5f;
    private const float LookInterval = 0.1f;
    private const float FullOfBoss = 1.55f, FeastSeconds = 0.7f, SecondBurp = 2.3f, ToMiddle = 1.9f;

    private bool isBeingEaten;

    /// <summary>It is swimming onto somebody.</summary>
    [field: NotStored] public bool isProgressEat { get; private set; }

    /// <summary>Eats another fish if that is weaker.</summary>
    public void ProgressEat(BaseFish otherFish)
    {
        // Two equals leave each other alone, since CompareFightNum asks for less. The flags keep a
        // victim from getting a second eater and from biting back.
        if (!isProgressEat && !isBeingEaten && otherFish.isAlive && !otherFish.isBeingEaten && CompareFightNum(otherFish.Strength)) Eat(otherFish);
    }

    /// <summary>Eats it whatever the numbers say.</summary>
    public void Eat(BaseFish otherFish)
    {
        isProgressEat = true;
        // From here on neither SwitchToMove nor CheckPlayerDistance sets the victim going again.
        otherFish.isBeingEaten = true;
        otherFish.HideFightUI();
        otherFish.SwitchToEat();
        otherFish.SetDisplayLayer(true);
        OpenMouth(true);
        SwitchToEat();
        Transform.TurnTo(new Vector3(0, IsPlayer ? 0 : 180, 0), 1);
        var stage = _data.ID;
        Swallow(otherFish, Bite, () =>
        {
            Shake(HapticType.MediumImpact);
            PlayVfx("ZoraZav_Bubble_chiyu", 1.5f, Transform.Position);
            // SwitchToMove refuses while this is set, so it has to fall before the calls below.
            isProgressEat = false;
            otherFish.Die();
            // A player with 25 who eats 12 has 37, past the 30 of the first stage: Evolute runs,
            // the ID changes, and the fish moves on once it has grown. While isBossProgress is set
            // Evolute does nothing, so the ID stays and Feast is reached.
            AddFightNum(otherFish.Strength);
            // One that has just become somebody else moves on by itself.
            if (stage != _data.ID) return;
            UpdateDisplayFight();
            if (otherFish.FishType == FishType.Boss) Feast();
            else SwitchToMove();
        });

        void Bite()
        {
            if (IsPlayer) PlaySfx("Bubble_EatFish");
        }
    }

    /// <summary>The boss is inside: one sees it, and then one hears it.</summary>
    private void Feast()
    {
        speed = 0;
        HideFightUI();
        Transform.MoveTo(Transform.Position + new Vector3(ToMiddle, 0, 0), FeastSeconds);
        // Swell stops at 1.28 times the scale, so 1.55 shows more than a full belly.
        _skeletonAnim!.Transform.ScaleTo(_data.Scale * FullOfBoss, FeastSeconds).Ease(Ease.BackOut).OnDone(Burp);
        // That was not all of it.
        CallLater(() =>
        {
            Object.Feel(Mood.Grin);
            Burp();
        }, SecondBurp);
    }

    private void Burp()
    {
        PlaySfx("burp");
        PlayVfx("burp", 1.5f, _adsorptionBubble!.Transform.Position);
        _skeletonAnim!.Transform.PunchScale(new(-0.3f), 0.5f, 2);
    }

    /// <summary>It was eaten.</summary>
    public void Die()
    {
        // Falls before the message goes out, so listeners find the fish dead already. Its number
        // stays readable, and Eat adds it afterwards.
        isAlive = false;
        DestroyFightUI();
        if (FishType is FishType.Player or FishType.Boss) Root.Any<MessageCenter>()!.SendMessage(GameMessageType.UnitDie, FishType);
        Object.SetActive(false);
    }

    /// <summary>Something was touched. Whoever is eating takes it afterwards.</summary>
    public void HandleItemMsg(Message msg)
    {
        if (msg.Body is not ItemStartMsgPackage package || isBossProgress || isBeingEaten) return;
        if (isProgressEat) StartRoutine(WaitFinishEat(package));
        else
        {
            SwitchToEat();
            Transform.TurnTo(Vector3.Zero, PickUpSeconds);
            Transform.MoveTo(package.Pos, PickUpSeconds);
            Shake(HapticType.SoftImpact);
            Take(package);
        }
    }

    /// <summary>The magnet has nothing left to pull.</summary>
    public void ItemDone(Message msg)
    {
        if (msg.Body is ItemMsgPackage package) StartRoutine(End());

        IEnumerator End()
        {
            if (package.type == ItemType.Magnet)
            {
                AddFightNum(package.totalNum);
                UpdateDisplayFight();
                yield return MagnetPause;
            }

            // There may be two of them: it was pulled over another one.
            foreach (var item in Object.GetAll<BaseItem>())
                if (item.itemEffectDone) item.EndItem();
            SwitchToMove();
        }
    }

    private IEnumerator WaitFinishEat(ItemStartMsgPackage package)
    {
        if (package.item is var item && item != null)
        {
            // It comes to the fish later, which would touch it again.
            if (item.Get<Collider2D>() is { } touch) touch.Enabled = false;
            item.Object.SetActive(true);
        }

        while (isProgressEat) yield return LookInterval;
        if (isBossProgress) yield break;
        SwitchToEat();
        if (item != null)
        {
            // The fish was stopped just above, so its place still holds when the item arrives, and
            // the item is destroyed at that same moment.
            item.Transform.MoveTo(Transform.Position, PickUpSeconds);
            item.Object.Destroy(PickUpSeconds);
        }

        Take(package);
    }

    private void Take(ItemStartMsgPackage package)
    {
        // A magnet leaves the fish stopped until ItemDone lets it go. Other items apply to the
        // number as it is after the wait, and let the fish go themselves.
        if (package.type == ItemType.Magnet)
        {
            PlaySfx("magnetAttract");
            PlayVfx("EF_ZoraZav_BubbleMagnent", 2.5f, package.Pos);
            Object.Add<BubbleMagnet>();
        }
        else CallLater(() =>
        {
            PlaySfx("Bubble_Get_Score");
            var stage = _data.ID;
            SetFightNum(package.ApplyTo(_data.BasicFight));
            if (stage != _data.ID) return;
            UpdateDisplayFight();
            SwitchToMove();
        }, PickUpSeconds);
    }
}

public sealed class DetectFish : FishDetector<BaseFish>
{
    protected override void Notice(BaseFish fish) => GetAbove<BaseFish>()!.ProgressEat(fish);
}
