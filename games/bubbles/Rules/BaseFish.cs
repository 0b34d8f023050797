using Quib;

namespace DiviveZeri.ZoraZav.Bubble;

/// <summary>What a fish is at its present stage, and its number.</summary>
/// <param name="evoluteNum">With that number it becomes the next one.</param>
/// <param name="NextID">0 for the last stage.</param>
/// <param name="adsorpteRadiation">How wide and high the water is from which it sucks bubbles.</param>
/// <param name="adsorpteOffset">How far that lies ahead.</param>
public record struct FishData(int ID, int BasicFight, int currentDisplayFight, int evoluteNum, int NextID, float Scale, float adsorpteRadiation,
    float adsorpteOffset);

/// <summary>A fish that sucks in bubbles: the player's, one of the others, or the boss. This half is how it swims and grows.</summary>
public sealed partial class BaseFish : ReefFish
{
    private const float PlayerSpeed = 3;
    private const float EnemySpeed = -1;
    private const float VerticalFactor = 1.5f;
    private const float Lowest = -20;
    private const float Highest = -2;
    private const float WakeDistance = 20;
    private const float EvolveSeconds = 0.5f;

    /// <summary>By how much a full belly is larger than an empty one.</summary>
    private const float Fullness = 0.28f;

    public UDictionary<int, FishSize> _ColliderSizeDic = [];
    public UDictionary<int, FishSize> _detectBoxSizeDic = [];

    [NotStored] public float speed;
    [NotStored] public float verticalSpeed;

    private FishData _data;
    private DetectFish? _detectFish;
    private DetectItem? _detectItem;
    private AdsorptionBubble? _adsorptionBubble;
    private ReceiveJoyStick? receiver;
    private SoundSource? bubbleAudio;

    [field: NotStored] public FishType FishType { get; private set; }
    [field: NotStored] public bool isAlive { get; private set; }

    /// <summary>It does not move by itself.</summary>
    [field: NotStored] public bool isPause { get; private set; }

    /// <summary>It meets the boss.</summary>
    [field: NotStored] public bool isBossProgress { get; private set; }

    /// <summary>1 at first, one more with each stage.</summary>
    [field: NotStored] public int level { get; private set; }

    public FishData Data => _data;

    public int currentBasicFight => _data.BasicFight;

    public int nextBasicFight => _data.evoluteNum;

    public override int Strength => _data.BasicFight;

    private BubbleGameMgr Manager => (BubbleGameMgr)Game;

    private bool IsPlayer => FishType == FishType.Player;

    public void Init(int id, FishType type, float StaicVerticalSpeed)
    {
        isAlive = true;
        level = 1;
        FishType = type;
        if (type == FishType.Enemy) verticalSpeed = StaicVerticalSpeed;
        AddLabel();
        _adsorptionBubble = GetBelow<AdsorptionBubble>(true);
        _detectFish = GetBelow<DetectFish>(true);
        _detectItem = GetBelow<DetectItem>(true);
        InitData(id);
        Log.Info($"{Object.Name} id:{_data.ID}");
        FitColliders();
        if (_detectItem != null)
        {
            var size = _detectBoxSizeDic[id].size;
            _detectItem.Init(size.X, size.Y, IsPlayer);
            var messages = Root.Any<MessageCenter>()!;
            messages.RegisterListener(BubbleMessageType.DetectItem, HandleItemMsg);
            messages.RegisterListener(BubbleMessageType.ItemDone, ItemDone);
        }

        AddTrail();
        if (IsPlayer)
        {
            speed = PlayerSpeed;
            receiver = Object.Add<ReceiveJoyStick>();
            receiver.Init();
            if (Root.Any<QuibSfxMgr>() is { } sounds) bubbleAudio = sounds.PlayStaticSfx("Bubble_bubble", true);
            return;
        }

        speed = type == FishType.Boss ? 0 : EnemySpeed;
        EnemyPause();
    }

    public void InitData(int id)
    {
        SetStage(Manager.GetFishDataByID(id));
        _data.BasicFight = _data.currentDisplayFight = (int)(Manager.fightMg * Manager.GetFishDataByID(id).BasicFight);
        UpdateDisplayFight();
    }

    /// <summary>Becomes another one, and keeps its number.</summary>
    public void SetData(int id)
    {
        SetStage(Manager.GetFishDataByID(id));
        UpdateDisplayFight();
    }

    public int GetCurrentFight() => _data.BasicFight;

    public bool CompareFightNum(int otherFightNum) => otherFightNum < _data.BasicFight;

    /// <summary>It has swallowed a bubble.</summary>
    public void AddFightWithBubble()
    {
        _data.currentDisplayFight = ++_data.BasicFight;
        if (currentfight != null) currentfight.SetNumWithOne(_data.BasicFight);
        if (IsPlayer)
        {
            Shake(HapticType.LightImpact);
            Manager.UpdateProgress(_data.BasicFight);
            Swell();
        }

        if (_data.BasicFight >= _data.evoluteNum) Evolute();
    }

    public void AddFightNum(int num)
    {
        _data.BasicFight += num;
        if (num == 1 && currentfight != null) currentfight.SetNumWithOne(_data.BasicFight);
        if (IsPlayer && _data.BasicFight >= _data.evoluteNum) Evolute();
    }

    public void SetFightNum(int num)
    {
        _data.BasicFight = num;
        if (IsPlayer && num >= _data.evoluteNum) Evolute();
    }

    public void UpdateDisplayFight()
    {
        _data.currentDisplayFight = _data.BasicFight;
        if (currentfight != null) currentfight.SetNum(_data.BasicFight, true);
        if (!IsPlayer) return;
        Manager.UpdateProgress(_data.BasicFight);
        Swell();
    }

    /// <summary>Becomes the last stage that its number is enough for.</summary>
    public void Evolute()
    {
        if (_data.NextID == 0 || isBossProgress) return;
        SwitchToEat();
        level++;
        var stage = Manager.GetFishDataByID(_data.NextID);
        while (stage.evoluteNum < _data.BasicFight && stage.NextID != 0)
        {
            level++;
            stage = Manager.GetFishDataByID(stage.NextID);
        }

        SetData(stage.ID);
        FitColliders();
        if (IsPlayer)
        {
            Shake(HapticType.RigidImpact);
            PlaySfx("Bubble_FishGrow");
            Burp();
            PlayVfx("EF_ZoraZav_EatFishEvolute", 1.2f, Transform.Position);
            // The view follows the player's growth only, and nobody waits for it.
            if (Root.Any<CameraMgr>() is { } cameras) cameras.ZoomWith2D(Manager.GetCurrenLevelZoomSize(level), EvolveSeconds);
        }

        Transform.TurnTo(Transform.Euler with { Z = 0 }, EvolveSeconds);
        Transform.LocalScale = new(0.7f);
        Transform.ScaleTo(1, EvolveSeconds).Ease(Ease.BackOut).OnDone(SwitchToMove);
    }

    /// <summary>Where the stick wants it to go; to the right it swims by itself.</summary>
    public void SetVertical(float vert, float hor)
    {
        if (MathF.Abs(verticalSpeed - vert) > 0.1f) verticalSpeed = vert;
        speed = PlayerSpeed;
    }

    /// <summary>One that waits wakes up when the player comes.</summary>
    public void CheckPlayerDistance(Vector3 targetPos)
    {
        if (isAlive && isPause && !isBeingEaten && MathF.Abs(targetPos.X - Transform.Position.X) < WakeDistance) EnemyMove();
    }

    public void EnemyPause() => SetAwake(false);

    public void EnemyMove() => SetAwake(true);

    /// <summary>Busy: it neither swims nor eats.</summary>
    public void SwitchToEat()
    {
        Stop();
        if (receiver != null) receiver.Enabled = false;
    }

    /// <summary>Goes on, unless something else keeps it.</summary>
    public void SwitchToMove()
    {
        if (!isAlive || isBossProgress || isProgressEat || isBeingEaten) return;
        SetAwake(true);
        Get<Collider2D>()!.Enabled = true;
        if (bubbleAudio != null) bubbleAudio.Play();
        if (receiver != null) receiver.Enabled = true;
    }

    public void Pause()
    {
        PauseWithTut();
        if (receiver != null) receiver.isPause = false;
    }

    /// <summary>Waits for the player's first touch.</summary>
    public void PauseWithTut() => Stop();

    public void SwitchToBoss()
    {
        StopRoutines();
        SwitchToEat();
        isBossProgress = true;
        Transform.KillTweens();
        Transform.Euler = Vector3.Zero;
        Transform.LocalScale = Vector3.One;
    }

    protected override void OnUpdate()
    {
        if (!isAlive || isPause) return;
        var y = Transform.Position.Y;
        var up = verticalSpeed * VerticalFactor;
        if (y < Lowest && up < 0 || y > Highest && up > 0) up = 0;
        Transform.Position += new Vector3(speed, up, 0) * Clock.Delta;
    }

    protected override void OnDestroy()
    {
        if (bubbleAudio != null && Root.Any<QuibSfxMgr>() is { } sounds) sounds.BackSfx(bubbleAudio);
        base.OnDestroy();
    }

    private void SetStage(BubbleConfig row)
    {
        _data = new(row.ID, _data.BasicFight, _data.currentDisplayFight, row.evoluteNum, row.NextID, row.Scale, row.adsorpteRadiation, row.adsorpteOffset);
        Dress(row.ID, Transform);
        if (_skeletonAnim != null)
        {
            _skeletonAnim.Transform.LocalScale = new(row.Scale);
            _skeletonAnim.Switch();
        }

        _adsorptionBubble!.Init(row.adsorpteRadiation, row.adsorpteRadiation, row.adsorpteOffset);
    }

    /// <summary>What it has eaten is seen until it becomes another one.</summary>
    private void Swell()
    {
        if (_skeletonAnim != null)
            _skeletonAnim.Transform.LocalScale = new(_data.Scale * (1 + Fullness * MathF.Min(1, (float)_data.BasicFight / _data.evoluteNum)));
    }

    private void FitColliders()
    {
        var body = Get<CapsuleCollider2D>()!;
        body.Size = _ColliderSizeDic[_data.ID].size;
        body.Offset = new(_ColliderSizeDic[_data.ID].offset, 0);
        var (size, offset) = _detectBoxSizeDic[_data.ID];
        _detectFish!.Init(size, offset, IsPlayer);
        _adsorptionBubble!.Transform.LocalPosition = new(body.Size.X * 0.45f, 0, 0);
        // His own number stands over his head, however fat he is.
        if (IsPlayer && currentfight != null) currentfight.targetOffset = new(0, body.Size.X * 0.06f);
    }

    private void SetAwake(bool on)
    {
        isPause = !on;
        _detectFish!.Object.SetActive(on);
        _adsorptionBubble!.SwitchState(!on);
        _adsorptionBubble.Object.SetActive(on && FishType != FishType.Boss);
    }

    private void Stop()
    {
        SetAwake(false);
        Get<Collider2D>()!.Enabled = false;
        if (bubbleAudio != null) bubbleAudio.Pause();
    }
}
