using System.Globalization;

namespace RazoRadidEnter;

/// <summary>Small things that many parts of the game need.</summary>
public sealed class ToolMgr : Singleton<ToolMgr>
{
    private const float BlinkTime = 0.05f, WhiteTime = 0.07f, CenterTime = 0.35f;

    private static readonly Color White = new(0.7f, 0.7f, 0.7f);

    private static readonly (double From, string Unit)[] Coins = [(1e12f, "t"), (1e9, "b"), (1e6, "m"), (1e3, "k")];

    /// <summary>What languages call themselves.</summary>
    private static readonly Dictionary<string, string> Languages = new()
    {
        ["Chinese"] = "中文", ["Dutch"] = "Nederlands", ["French"] = "Français", ["German"] = "Deutsch", ["Greek"] = "Ελληνικά",
        ["Italian"] = "Italiano", ["Japanese"] = "日本語", ["Korean"] = "한국의", ["Portuguese"] = "Português (BR)", ["Romanian"] = "Português (PT)",
        ["Russian"] = "Русский", ["SerboCroatian"] = "Español (AL)", ["Spanish"] = "Español (ES)", ["Turkish"] = "Türk", ["Ukrainian"] = "Українська",
    };

    /// <summary>A whole number from the first to the second, both included.</summary>
    public int RandomRange(List<int> list)
    {
        if (list.Count > 0) return list.Count == 1 ? list[0] : RangeWithMax(list[0], list[1]);
        Log.Error("getrandom list is null");
        return 0;
    }

    public T? RandomAndRemove<T>(List<T> list)
    {
        if (list.Count == 0)
        {
            Log.Error("getrandom list is null");
            return default;
        }

        var place = Range(0, list.Count);
        var picked = list[place];
        list.RemoveAt(place);
        return picked;
    }

    public T? RandomWithWeight<T>(List<T> list, List<int> weights)
    {
        if (list.Count == 0) Log.Error("getrandom list is null");
        else if (list.Count != weights.Count) Log.Error("list and weight count is unique");
        if (list.Count < 2 || list.Count != weights.Count) return list.FirstOrDefault();
        var left = Range(0, SumList(weights));
        for (var i = 0; i < list.Count; i++)
            if ((left -= weights[i]) < 0) return list[i];
        return default;
    }

    /// <summary>A place in the list, the more often the larger its weight; -1 where all are 0.</summary>
    public int Probability(List<int> weights)
    {
        var left = World.Dice.Range(0f, 1f) * SumList(weights);
        return weights.FindIndex(weight => (left -= weight) < 0);
    }

    public int SumList(List<int> list) => list.Sum();

    /// <summary>Below the second.</summary>
    public int Range(int min, int max) => World.Dice.Range(min, max);

    public int RangeWithMax(int min, int max) => World.Dice.Range(min, max + 1);

    public bool RangeTrueOrFalse() => World.Dice.Chance(0.5f);

    public int RandomDir() => RangeTrueOrFalse() ? 1 : -1;

    /// <summary>Which share of a way is gone in some seconds, if it is gone the slower the less is left.</summary>
    public float DampenFactor(float dampening, float elapsed) => 1 - MathF.Exp(-dampening * elapsed);

    /// <summary>Goes towards a target, fast at first, and never past it.</summary>
    /// <param name="minStep">At least so much a second.</param>
    public float Dampen(float current, float target, float dampening, float elapsed, float minStep) =>
        Maths.Approach(current, target, elapsed * minStep + MathF.Abs(target - current) * DampenFactor(dampening, elapsed));

    /// <summary>Whole numbers on the way from one to the other.</summary>
    public long Lerp(long a, long b, float t) => t <= 0 ? a : t >= 1 ? b : a + (long)((b - a) * (double)t);

    /// <inheritdoc cref="Lerp(long, long, float)"/>
    public int Lerp(int a, int b, float t) => (int)Lerp((long)a, b, t);

    public void DelayCallBack(Action? action, float delayTime)
    {
        if (action is not null) CoDelegator.Instance.CallLater(action, delayTime);
    }

    /// <summary>Lets a picture blink, once more often than the number says. What lives on it stands still meanwhile.</summary>
    public void FlashGo(SceneObject go, int flashNum)
    {
        CoDelegator.Coroutine(Blink());

        System.Collections.IEnumerator Blink()
        {
            for (var i = 0; i <= flashNum && go != null; i++)
            {
                go.SetActive(false);
                yield return Wait.Seconds(BlinkTime);
                if (go == null) yield break;
                go.SetActive(true);
                yield return Wait.Seconds(BlinkTime);
            }
        }
    }

    /// <summary>Whoever was hit is white for a moment, however slow the game is. What he holds is not: he may lose it meanwhile.</summary>
    public void FlashWhite(SceneObject go) =>
        CoDelegator.Instance.LightUp([.. go.GetAllBelow<MeshRenderer>().Where(static skin => skin.Object.GetAbove<ColliderSize>() == null)], White, WhiteTime);

    /// <summary>"10:05"</summary>
    /// <param name="containZero">Otherwise no time is "--:--".</param>
    public string GetTimeDesc(float _second, bool containZero)
    {
        if (_second == 0 && !containZero) return "--:--";
        var seconds = (int)_second;
        return string.Create(CultureInfo.InvariantCulture, $"{seconds / 60:00}:{seconds % 60:00}");
    }

    /// <summary>"Deutsch" for "German".</summary>
    public string GetLangDesc(string language) => Languages.GetValueOrDefault(language, "English");

    /// <summary>"1.5k"</summary>
    public string AcCoin(long gold)
    {
        foreach (var (from, unit) in Coins)
            if (gold >= from) return (gold / from).ToString("0.0", CultureInfo.InvariantCulture) + unit;
        return gold.ToString(CultureInfo.InvariantCulture);
    }

    /// <summary>"FF5900FF"</summary>
    public string ColorToHex(Color color) => color.ToHtml(withOpacity: true);

    /// <exception cref="ArgumentException">It has not all eight digits.</exception>
    public Color HexToColor(string hex) =>
        hex.Length == 8 && Color.TryParse("#" + hex, out var color) ? color : throw new ArgumentException($"'{hex}' is no colour of eight digits.");

    /// <param name="setNative">The image takes the size of the picture.</param>
    public void SetSprite(Image? image, string spriteName, string atlasName, bool setNative = false)
    {
        if (image == null) return;
        image.Sprite = FindSprite(spriteName, atlasName);
        if (setNative) image.SetNativeSize();
    }

    /// <inheritdoc cref="SetSprite(Image, string, string, bool)"/>
    public void SetSprite(SpriteRenderer? sprite, string spriteName, string atlasName)
    {
        if (sprite != null) sprite.Sprite = FindSprite(spriteName, atlasName);
    }

    /// <summary>The steps from start to end, bent towards mid.</summary>
    public IEnumerable<Vector3> Bezier(Vector3 start, Vector3 mid, Vector3 end, int vertexCount)
    {
        for (var i = 0; i < vertexCount - 1; i++) yield return GetPoint(start, mid, end, i / (float)vertexCount);
        yield return end;
    }

    public Vector3 GetPoint(Vector3 start, Vector3 mid, Vector3 end, float t) => (1 - t) * (1 - t) * start + 2 * t * (1 - t) * mid + t * t * end;

    /// <summary>Points round a centre, beginning above it.</summary>
    public List<Vector2> GetCirclePoint(Vector2 centre, float r, int count) =>
        [.. Enumerable.Range(0, count).Select(i => centre + new Vector2(MathF.Sin(i * MathF.Tau / count), MathF.Cos(i * MathF.Tau / count)) * r)];

    /// <summary>What lies behind a point of the screen.</summary>
    public Vector3? RayToPoint(Vector2 screen, float RAY_DIS, string layerName, Camera camera)
    {
        var ray = camera.ScreenToRay(screen);
        return World.Physics3D.Ray(ray.Origin, ray.Direction, RAY_DIS, World.Layers.Mask(layerName)) is { } hit ? hit.Point : null;
    }

    /// <summary>The same for flat things, along the slant of the main camera's sight.</summary>
    public Vector3? Ray2DToPoint(Vector2 screen, float RAY_DIS, string layerName)
    {
        var ray = World.MainCamera!.ScreenToRay(screen);
        return World.Physics2D.Ray(ray.Origin with { Z = 0 }, ray.Direction with { Z = 0 }, RAY_DIS, World.Layers.Mask(layerName)) is { } hit
            ? hit.Point with { Z = 0 } : null;
    }

    /// <summary>The middle of something on a canvas, in the world.</summary>
    public Vector3 GetWidgetWorldPoint(Rectangle target) => target.Middle;

    public Vector3 GetWorldPointInWidget(Rectangle target, Vector3 point) => target.ToLocal(point);

    /// <summary>Scrolls until something lies in the middle, as far as the list reaches.</summary>
    public void CenterOnItem(Rectangle target, ScrollView view, Rectangle viewport, Rectangle content)
    {
        var way = Place(viewport) - Place(target);
        var rest = Vector2.Max(content.Size - viewport.Size, new(0.01f));
        var wanted = Vector2.Clamp(view.Position - new Vector2(way.X, way.Y) / rest, Vector2.Zero, Vector2.One);
        view.Animate(() => new Vector3(view.Position, 0), place => view.Position = new(place.X, place.Y), new(wanted, 0), CenterTime).Ease(Ease.CircInOut);

        Vector3 Place(Rectangle widget) => GetWorldPointInWidget(view.Rectangle, GetWidgetWorldPoint(widget));
    }

    private static Sprite? FindSprite(string spriteName, string atlasName)
    {
        if (LocalAssetMgr.Instance.Load_UISprite(atlasName, spriteName) is { } found) return found;
        Log.Error($"setsprite is null{atlasName}/{spriteName}");
        return null;
    }
}
