using System.Collections;

namespace GrowArena;

/// <summary>Something on the ground that a creature can touch.</summary>
public abstract class Thing : Component
{
    public float Radius = 0.5f;

    /// <summary>The place that brought it here.</summary>
    public ItemShow? itemParent { get; set; }

    protected static LevelData Data => ArenaGameManager.Instance!.data;

    protected override void OnEnable() => ItemManager.Instance!.things.Add(this);

    protected override void OnDisable()
    {
        if (ItemManager.Instance is { IsDestroyed: false } items) items.things.Remove(this);
    }

    /// <summary>Nothing comes in its place while one looks.</summary>
    protected void Leave()
    {
        itemParent?.ItemDestroy();
        itemParent = null;
    }
}

/// <summary>Makes whoever eats it stronger, or weaker. Some of it runs away.</summary>
public sealed class Food : Thing
{
    private const float EatTime = 0.2f, RunSpeed = 0.6f, TurnHaste = 1.212f, Sight = 1.2f * Creature.Unit, BubbleTime = 1.3f;

    /// <summary>Each of so many bites is followed by a burp.</summary>
    private const int Burps = 10;

    public bool isPoison, isDynamic;
    public Color desColor = Color.White;

    private float bubbling;
    private Transform? pursuer;

    /// <summary>Still part of something that must be broken first.</summary>
    [field: NotStored] public bool isBased { get; set; }
    public bool isDead { get; private set; }
    public int value => isPoison ? Data.reduceHP : Data.foodLevel;

    public void BeEat(Transform mouth, bool isPlayer)
    {
        if (isDead) return;
        isDead = true;
        if (Get<BlobShadow>() is { } spot) spot.Enabled = false;
        Leave();
        Transform.SetParent(mouth);
        Transform.ScaleTo(Transform.LocalScale * 0.5f, EatTime);
        Transform.LocalMoveTo(Vector3.Zero, EatTime).OnDone(() =>
        {
            var eater = mouth.Object.GetAbove<Creature>();
            ItemManager.Instance!.Burst(Transform.Position, desColor, 0.6f);
            Object.Destroy();
            if (eater == null) return;
            if (isPlayer) Sound();
            if (isPoison) eater.EatPoison();
            eater.LevelUp(isPoison ? -value : value);
        });
    }

    /// <summary>What held it is broken: it runs free.</summary>
    public void BaseDestroy()
    {
        isBased = false;
        Transform.SetParent(itemParent?.Parent);
        Transform.JumpTo(Transform.Position with { Y = 0 }, 1, 0.4f);
        Transform.Euler = new(0, Transform.Euler.Y, 0);
    }

    protected override void OnUpdate()
    {
        if (isDead || isBased) return;
        if (isPoison && (bubbling -= Clock.Delta) < 0)
        {
            bubbling = BubbleTime;
            World.Effects.Play("bubbles", Transform.Position + new Vector3(0, 0.9f, 0), 0.6f);
        }

        if (!isDynamic) return;
        // Its place stays empty while it is about.
        Leave();
        if (!ItemManager.Instance!.IsNear(Transform.Position))
        {
            Object.Destroy();
            return;
        }

        Move();
    }

    /// <summary>Away from whoever is nearest; from the player when both are equally near.</summary>
    private void Move()
    {
        var before = pursuer;
        pursuer = null;
        var nearest = Sight;
        Look(ArenaGameManager.Instance!.player);
        foreach (var enemy in ItemManager.Instance!.enemyList) Look(enemy);
        if (pursuer != null)
        {
            var way = Transform.Position - pursuer.Position;
            way.Y = 0;
            if (way != Vector3.Zero) Transform.Rotation = Rotation.Blend(Transform.Rotation, Rotation.Towards(way), Clock.Share(TurnHaste));
            Transform.Position += Transform.Forward * (RunSpeed * Creature.Unit * Clock.Delta);
        }

        if (before == null != (pursuer == null)) Object.GetBelow<ClipPlayer>(inactive: true)!.Play(pursuer == null ? "idle" : "run", 0.1f);

        void Look(Creature creature)
        {
            var distance = Vector3.Distance(creature.Transform.Position, Transform.Position);
            if (creature.isDead || distance >= nearest) return;
            nearest = distance;
            pursuer = creature.Transform;
        }
    }

    private void Sound()
    {
        var sounds = ArenaGameData.Instance!;
        if (isPoison) sounds.PlayEatPoisonAudio();
        else sounds.PlayEatAudio();
        if (!isPoison && ++sounds.Eaten % Burps == 0) World.Sounds.Play("burp");
    }
}

public enum ObstacleType
{
    /// <summary>It must be bitten to pieces.</summary>
    Attack,

    /// <summary>One runs through it.</summary>
    Destroy,
}

/// <summary>A rock, or a flower.</summary>
public sealed class Obstacle : Thing
{
    private const float ShownTime = 1.5f;

    public ObstacleType type;
    public Color desColor = Color.White;

    /// <summary>Where its bar stands.</summary>
    public Transform topTrans = null!;

    private HPSlider? hpSlider;
    private NumberText? nt;
    private float hideTimer;

    public int maxHP { get; private set; }
    public int curHP { get; private set; }
    public bool isDestroy { get; private set; }

    /// <summary>Nobody gets through.</summary>
    public bool IsFirm => type == ObstacleType.Attack && !isDestroy;

    public void BeAttacked(int value, bool isPlayer, Transform mouthTrans)
    {
        if (isDestroy) return;
        if (hpSlider == null)
        {
            hpSlider = UIGame.Instance!.GetSlider();
            nt = UIGame.Instance.GetNumberText();
            hpSlider.InitSlider(topTrans);
            nt.Init(hpSlider.Transform);
        }

        nt!.ShowText(-Math.Min(value, curHP));
        curHP = Math.Clamp(curHP - value, 0, maxHP);
        hpSlider.Show(curHP, maxHP);
        hideTimer = ShownTime;
        Transform.PunchScale(new(0.12f), 0.25f);
        World.Effects.Play("chips", Transform.Position + new Vector3(0, 0.8f, 0), 0.8f, color: desColor);
        if (curHP > 0) return;
        World.Sounds.Play("wood break");
        // What lies on it is not hidden with it.
        if (Get<MixedOF>() is { } mixed) mixed.ObstacleHide(isPlayer, mouthTrans);
        HideObject();
    }

    public void Trample(bool isPlayer)
    {
        if (isDestroy) return;
        if (isPlayer) ArenaGameData.Instance!.PlayDestroyAudio();
        HideObject();
    }

    /// <summary>Bursts, and is seen no more.</summary>
    public void HideObject()
    {
        isDestroy = true;
        ItemManager.Instance!.Burst(Transform.Position + new Vector3(0, 0.4f, 0), desColor, type == ObstacleType.Destroy ? 0.7f : 1.1f);
        if (type == ObstacleType.Destroy) Object.SetActive(false);
        // As long as one reads its bar, its place stays empty.
        else foreach (var part in Object.GetAllBelow<Renderer>()) part.Enabled = false;
    }

    /// <summary>Its place is free for another one.</summary>
    public void HideDestroy()
    {
        Leave();
        Object.Destroy();
    }

    protected override void OnStart() => maxHP = curHP = Data.obstacleHP;

    protected override void OnUpdate()
    {
        if (hideTimer <= 0 || (hideTimer -= Clock.Delta) > 0) return;
        if (isDestroy) HideDestroy();
        else hpSlider!.HideSlider();
    }

    protected override void OnDestroy()
    {
        if (hpSlider == null || UIGame.Instance == null) return;
        hpSlider.RetrunSlider();
        nt!.Leave();
    }
}

/// <summary>On an obstacle with food on it: whoever breaks it gets that.</summary>
public sealed class MixedOF : Component
{
    private const float Pause = 0.02f;

    private Food[] foodArray = [];
    private bool isPlayer;
    private Transform? mouthTrans;

    /// <summary>What can run does; all else is eaten.</summary>
    public void ObstacleHide(bool isPlayer, Transform mouthTrans)
    {
        this.isPlayer = isPlayer;
        this.mouthTrans = mouthTrans;
        foreach (var food in foodArray)
        {
            if (food == null) continue;
            food.Transform.SetParent(Transform.Parent);
            if (food.isDynamic) food.BaseDestroy();
        }

        StartRoutine(EatFood());
    }

    /// <summary>One after the other, as long as there is a mouth.</summary>
    public IEnumerator EatFood()
    {
        foreach (var food in foodArray)
        {
            if (food == null || food.isDynamic) continue;
            if (mouthTrans == null) yield break;
            food.BeEat(mouthTrans, isPlayer);
            yield return Wait.Seconds(Pause);
        }
    }

    protected override void OnCreate()
    {
        foodArray = Object.GetAllBelow<Food>(inactive: true);
        foreach (var food in foodArray) food.isBased = true;
    }
}
