using System.Reflection;
using System.Text.RegularExpressions;

namespace Content.Effects;

/// <summary>
/// Describes one effect: a row of emitters that play together. Lengths fit a world in which a soldier is 2 tall;
/// on a screen they take a scale of about 100.
/// </summary>
public sealed partial class Recipe
{
    private static readonly Dictionary<string, Sprite> Known = [];

    /// <summary>Every method of <see cref="Effects"/> that takes a recipe: CoinRain is "coin rain".</summary>
    public static IReadOnlyDictionary<string, Func<SceneObject>> All { get; } =
        typeof(Effects).GetMethods(BindingFlags.Static | BindingFlags.Public)
            .Where(method => method.GetParameters() is [var only] && only.ParameterType == typeof(Recipe))
            .ToDictionary(method => Capital().Replace(method.Name, " $0").Trim().ToLowerInvariant(), Make);

    private readonly SceneObject made;

    private Recipe(string name) => made = new(name);

    /// <summary>The pictures that effects are made of, by path. They stand for those in the skin, which are linked when an effect is loaded.</summary>
    public static KeyValuePair<string, Sprite>[] Pictures
    {
        get
        {
            lock (Known) return [.. Known];
        }
    }

    /// <summary>Many at once, flying apart.</summary>
    public Emitter Burst(Between count, Between speed, Between lifetime, Between size, params string[] pictures)
    {
        var emitter = Add(lifetime, size, pictures);
        emitter.Duration = 0.05f;
        emitter.Source = EmitterSource.Ball;
        emitter.Radius = 0.1f;
        emitter.Speed = speed;
        emitter.Bursts.Add(new(0, count));
        return emitter;
    }

    /// <summary>One large picture that stands still, pops up and fades.</summary>
    public Emitter Flash(string picture, float size, float lifetime)
    {
        var emitter = Burst(1, 0, lifetime, size, picture);
        emitter.Radius = 0;
        emitter.SizeOverLife = Look.Pop;
        emitter.ColorOverLife = Look.FadeLate;
        return emitter;
    }

    /// <summary>Goes on until it is stopped.</summary>
    public Emitter Stream(float rate, Between speed, Between lifetime, Between size, params string[] pictures)
    {
        var emitter = Add(lifetime, size, pictures);
        emitter.Loops = true;
        emitter.Rate = rate;
        emitter.Speed = speed;
        return emitter;
    }

    private Emitter Add(Between lifetime, Between size, string[] pictures)
    {
        var emitter = made.Add<Emitter>();
        emitter.Lifetime = lifetime;
        emitter.Size = size;
        emitter.End = EmitterEnd.Destroy;
        emitter.Pictures.AddRange(pictures.Select(Picture));
        return emitter;
    }

    private static Sprite Picture(string name)
    {
        lock (Known)
        {
            var path = $"skin/effect/{name}";
            return Known.TryGetValue(path, out var known) ? known : Known[path] = new() { Name = name };
        }
    }

    private static Func<SceneObject> Make(MethodInfo method) => () =>
    {
        var recipe = new Recipe(method.Name);
        method.Invoke(null, [recipe]);
        return recipe.made;
    };

    [GeneratedRegex("[A-Z]")]
    private static partial Regex Capital();
}
