using System.Collections;

namespace RediziVovi;

/// <summary>Knows who still stands, and says how the storm ends.</summary>
public sealed class GrassGameController : Component
{
    private const float EndDelay = 1;

    public Camera MainCamera = null!;

    /// <summary>For those who join on the way.</summary>
    public SceneObject SodierPrefab = null!;

    [NotStored] public Action<bool>? resultCallback;
    [NotStored] public Action? firstSlideCallback;

    /// <summary>Not while the way is shown.</summary>
    [NotStored] public bool CanMow = true;

    private readonly List<GrassEnemy> _allEnermys = [];
    private readonly List<GrassSodier> _allSodiers = [];
    private GrassEntity[] fields = [];
    private bool _fristSlide;

    public GrassSodier? FristSodier { get; private set; }

    public GrassEnemy? FristEnemy { get; private set; }

    public bool IsGameOver { get; private set; }

    public bool IsWon { get; private set; }

    public GrassRaidMain DTAMain => Get<GrassRaidMain>()!;

    /// <summary>How many of ours ran into thorns.</summary>
    [field: NotStored] public int Pricked { get; set; }

    public IReadOnlyList<GrassEnemy> Enemies => _allEnermys;

    /// <summary>Whether somebody has mown already.</summary>
    public bool fristSlide
    {
        get => _fristSlide;
        set
        {
            if (!value || _fristSlide) return;
            _fristSlide = true;
            GameSigns.HideHint(World);
            firstSlideCallback?.Invoke();
        }
    }

    public void SetResultCallBack(Action<bool> callback) => resultCallback = callback;

    public void SetFirstSliderCallBack(Action callback) => firstSlideCallback = callback;

    public void AddEnemy(GrassEnemy enemy)
    {
        if (!_allEnermys.Contains(enemy)) _allEnermys.Add(enemy);
        FristEnemy = GetFirstEnemy();
    }

    public void AddSodier(GrassSodier soldier)
    {
        if (!_allSodiers.Contains(soldier)) _allSodiers.Add(soldier);
        FristSodier = GetFirstSodier();
    }

    public void RemoveEnmy(GrassEnemy enemy)
    {
        _allEnermys.Remove(enemy);
        FristEnemy = GetFirstEnemy();
    }

    public void RemoveSodier(GrassSodier soldier)
    {
        _allSodiers.Remove(soldier);
        FristSodier = GetFirstSodier();
    }

    /// <summary>He is gone, and perhaps he was the last one.</summary>
    public void RecreaceEnemy(GrassEnemy enemy)
    {
        RemoveEnmy(enemy);
        if (FristEnemy == null) WakeOthers();
        CheckGameOver();
    }

    /// <inheritdoc cref="RecreaceEnemy"/>
    public void RecreaceSodier(GrassSodier soldier)
    {
        RemoveSodier(soldier);
        CheckGameOver();
    }

    public List<GrassSodier> GetAllSodier() => _allSodiers;

    /// <summary>The highest one.</summary>
    public GrassSodier? GetFirstSodier()
    {
        var first = default(GrassSodier);
        var highest = float.NegativeInfinity;
        foreach (var soldier in _allSodiers)
            if (soldier.Transform.Position.Y is var height && height > highest)
            {
                first = soldier;
                highest = height;
            }

        return first;
    }

    /// <summary>The leftmost of those who hold the castle, or fight.</summary>
    public GrassEnemy? GetFirstEnemy() =>
        _allEnermys.Where(enemy => enemy.isFighting || enemy.BelongGroup is { EnemyGroupMain: true }).MinBy(enemy => enemy.Transform.Position.X);

    public void CheckGameOver()
    {
        if (IsGameOver) return;
        if (_allEnermys.Count == 0) End(true);
        else if (_allSodiers.Count == 0) End(false);
    }

    /// <summary>Whether somebody can be there.</summary>
    public bool IsFree(Vector3 place)
    {
        foreach (var field in fields)
            if (field.Stands(place)) return false;
        return true;
    }

    /// <summary>Too late.</summary>
    public void GiveUp()
    {
        if (!IsGameOver) End(false);
    }

    public void CloneSodier(SceneObject? trigger, int num, Vector3 position) => StartRoutine(CopySodier(trigger, num, position));

    /// <summary>One each frame; they push each other apart.</summary>
    public IEnumerator CopySodier(SceneObject? trigger, int num, Vector3 position)
    {
        if (trigger == null) yield break;
        for (var i = 0; i < num; i++)
        {
            // Nobody stands exactly on somebody else: none would know where to go.
            var aside = new Vector3(World.Dice.Range(-6f, 6f), World.Dice.Range(-6f, 6f), 0);
            var made = World.Instantiate(SodierPrefab, position + aside, parent: DTAMain.sodiersRoot);
            made.SetActive(true);
            if (made.Get<GrassSodier>() is { } soldier)
            {
                soldier.triggered.Add(trigger);
                soldier.Controller = this;
                AddSodier(soldier);
            }

            yield return Wait.EndOfFrame;
        }
    }

    protected override void OnStart()
    {
        foreach (var group in Object.GetAllBelow<GrassEnemyGroup>()) group.Controller = this;
        foreach (var enemy in Object.GetAllBelow<GrassEnemy>())
        {
            enemy.Controller = this;
            AddEnemy(enemy);
        }

        foreach (var soldier in Object.GetAllBelow<GrassSodier>())
        {
            soldier.Controller = this;
            AddSodier(soldier);
        }

        fields = Object.GetAllBelow<GrassEntity>();
        foreach (var field in fields)
        {
            field.Controller = this;
            field.MainCamera = MainCamera;
        }

        DTAAudioManager.GetSingleton().PlayDTABgMusic();
    }

    /// <summary>A script may have taken somebody away: he is gone as if he had fallen.</summary>
    protected override void OnUpdate()
    {
        while (_allEnermys.Find(static enemy => enemy == null) is { } enemy) RecreaceEnemy(enemy);
        while (_allSodiers.Find(static soldier => soldier == null) is { } soldier) RecreaceSodier(soldier);
    }

    protected override void OnDestroy() => DTAAudioManager.GetSingleton().StopDTABgMusic();

    /// <summary>The castle has fallen. Nobody would ever look for those whom the army has passed, so they come.</summary>
    private void WakeOthers()
    {
        foreach (var enemy in _allEnermys) enemy.Fight();
        FristEnemy = GetFirstEnemy();
    }

    private void End(bool isWin)
    {
        IsGameOver = true;
        IsWon = isWin;
        if (isWin) GameEntry.Of(World)?.IsWon = true;
        CallLater(() =>
        {
            DTAAudioManager.GetSingleton().StopDTABgMusic();
            resultCallback?.Invoke(isWin);
        }, EndDelay);
    }
}
