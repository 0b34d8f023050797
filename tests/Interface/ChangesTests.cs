/*
 * Finds the component types that react to changed fields and tries their public writable fields
 * one by one. Look builds the same small scene twice for a field, once setting it while the page
 * is hidden and once after the page has been seen for Rest frames, then returns the corners drawn.
 * Equal corners mean that the component noticed the late change.
 */
using System.Reflection;
using Zuz.UI;

namespace Tests.Interface;

/// <summary>Components show what their fields say, whoever has set these, and when.</summary>
[Collection("client")]
public class ChangesTests
{
    /// <summary>Long enough for every fade.</summary>
    private const int Rest = 15;

    public static TheoryData<Type> Shown => [.. new[] { typeof(World), typeof(PressButton), typeof(Kit.Switch) }
        .SelectMany(type => type.Assembly.GetExportedTypes())
        .Where(type => typeof(Component).IsAssignableFrom(type) && type is { IsAbstract: false, Namespace: "Engine" or "Kit" or "Zuz.UI" })
        .Where(type => TypeShape.Of(type).HasChanged)];

    [Theory]
    [MemberData(nameof(Shown))]
    public void AFieldThatIsSetInSightLooksAsIfItHadAlwaysBeenSo(Type type)
    {
        foreach (var field in type.GetFields(BindingFlags.Public | BindingFlags.Instance).Where(field => !field.IsInitOnly))
            Assert.True(Look(type, field, 0).SequenceEqual(Look(type, field, Rest)), $"{type.Name}.{field.Name} is not seen when it is set later.");
    }

    private static FlatVertex[] Look(Type type, FieldInfo field, int setAfter)
    {
        using var stage = new Stage();
        var page = stage.World.Create("Page", stage.World.Create<Canvas>("Canvas").Transform, typeof(Image));
        // With setAfter 0 the page starts hidden and no frame runs before the field is set. With
        // Rest it is already in sight.
        page.SetActive(setAfter > 0);
        var thing = stage.World.Create("Thing", page.Transform, type);
        if (thing.Get<Graphic>() == null) thing.Add<Image>();
        for (var i = 0; i < 2; i++) stage.World.Create<Image>("Part", thing.Transform).Rectangle.Put(10 * i, 0, 20, 20);
        stage.Frames(setAfter);
        var part = thing.Get(type)!;
        field.SetValue(part, Another(field.GetValue(part), field.FieldType, thing.Transform[1]));
        page.SetActive(true);
        stage.Frames(2 * Rest);
        var painter = new Painter();
        stage.World.Drawing.ListOverlay(painter);
        // Corners are taken in index order, so triangles are compared, not how the corners are
        // stored.
        return [.. painter.Indices.ToArray().Select(index => painter.Vertices[index])];
    }

    /// <summary>
    /// Gives a value other than the present one. A reference that is null gets the second part's
    /// component of that type, and types without a case keep their value.
    /// </summary>
    private static object? Another(object? value, Type type, Transform part) => value switch
    {
        bool flag => !flag,
        int number => number + 2,
        float number => number + 3,
        Vector2 vector => vector + new Vector2(3, 5),
        Vector4 vector => vector + new Vector4(1, 2, 3, 4),
        Color => new Color(0.5f, 0.25f, 1),
        StateColors colors => colors with { Normal = new(0.5f, 0.25f, 1) },
        List<Vector2> => new List<Vector2> { new(0, 0), new(30, 10) },
        Enum => Enum.ToObject(type, 1),
        null when typeof(Component).IsAssignableFrom(type) => part.Object.Get(type),
        _ => value,
    };
}
