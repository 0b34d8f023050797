/*
 * Describes an engine object as indented text, with one writer for each call of Of. A scene object
 * goes through Tree, which walks its children and gives their components to Fields; anything else
 * goes to Fields directly. Fields asks Short for a form that fits on a line and turns to Long when
 * there is none, and Long comes back to Fields for nested assets and records. The text, the assets
 * already told and the object being described are shared along the way.
 */
using System.Collections;
using System.Globalization;
using System.Reflection;
using System.Text;

namespace Engine;

/// <summary>Tells what an asset or a tree holds, for people: every value that differs from that of a new object.</summary>
public sealed class AssetText
{
    private const int MostItems = 12;

    private readonly StringBuilder text = new();
    private readonly AssetStore? store;
    private readonly HashSet<Asset> told = [];
    private EngineObject whole = null!;

    private AssetText(AssetStore? store) => this.store = store;

    /// <param name="store">Knows the paths of other assets.</param>
    public static string Of(EngineObject item, AssetStore? store = null)
    {
        var writer = new AssetText(store) { whole = item };
        if (item is SceneObject tree) writer.Tree(tree, 0);
        else writer.Fields(item, 0, $"{item.Name} ({item.GetType().Name})");
        return writer.text.ToString();
    }

    private void Tree(SceneObject node, int depth)
    {
        var place = node.Transform;
        var title = new StringBuilder(node.Name);
        if (!node.IsSelfActive) title.Append(", inactive");
        if (node.Tag != "") title.Append(", tag ").Append(node.Tag);
        if (node.Layer != 0) title.Append(", layer ").Append(node.Layer);
        if (place.LocalPosition != Vector3.Zero) title.Append(" at ").Append(Plain(place.LocalPosition));
        if (place.LocalEuler != Vector3.Zero) title.Append(" turned ").Append(Plain(place.LocalEuler));
        if (place.LocalScale != Vector3.One) title.Append(" scaled ").Append(Plain(place.LocalScale));
        Line(depth, title.ToString());
        // The title has already told the transform. Components stand two levels deeper and
        // children one, which keeps them apart below the node.
        foreach (var component in node.Components)
            if (component.GetType() != typeof(Transform))
                Fields(component, depth + 2, $"+ {component.GetType().Name}{(component.Enabled ? "" : ", disabled")}");
        foreach (var child in place) Tree(child.Object, depth + 1);
    }

    private void Fields(object item, int depth, string title)
    {
        Line(depth, title);
        var shape = TypeShape.Of(item.GetType());
        var fresh = shape.Create();
        foreach (var field in shape.Fields)
        {
            var value = field.GetValue(item);
            var name = RecordLayout.PlainName(field);
            // Only values with a short form are compared with the default, and that as text; the
            // others are written even if they equal it. Null never gets to Long, because Short
            // makes "nothing" of it.
            if (Short(value) is { } line)
            {
                if (line != Short(field.GetValue(fresh))) Line(depth + 1, $"{name}: {line}");
            }
            else
            {
                Long(value!, depth + 1, name);
            }
        }
    }

    private void Long(object value, int depth, string name)
    {
        if (value is Asset asset)
        {
            // Noted before its fields are written, so that a link back from inside ends in "see
            // above" instead of recursing without end.
            told.Add(asset);
            Fields(asset, depth, $"{name}: {asset.Name} ({asset.GetType().Name})");
            return;
        }

        if (value is not ICollection items)
        {
            Fields(value, depth, $"{name}: {value.GetType().Name}");
            return;
        }

        Line(depth, $"{name}: {items.Count}");
        var left = MostItems;
        foreach (var item in items)
        {
            // Twelve items are written and a thirteenth becomes "..."; a list of exactly twelve
            // ends without it.
            if (left-- == 0)
            {
                Line(depth + 1, "...");
                break;
            }

            if (Short(item) is { } line) Line(depth + 1, line);
            else Long(item!, depth + 1, "-");
        }
    }

    /// <summary>A value that fits on a line, or null.</summary>
    private string? Short(object? value)
    {
        switch (value)
        {
            case null: return "nothing";
            case string words: return $"\"{words}\"";
            case EngineObject link: return Link(link);
            case ICollection items: return items.Count == 0 ? "empty" : ShortList(items);
        }

        var type = value.GetType();
        // Classes, and structs that TypeShape counts as records, get null here and are then
        // written field by field by Long.
        if (type.IsEnum || type.IsPrimitive || (type.IsValueType && !TypeShape.IsRecord(type))) return Plain(value);
        return null;
    }

    /// <summary>
    /// One item without a short form among the first twelve sends the whole list to Long, as does a
    /// line of 200 characters or more. Twenty short numbers give twelve of them and "... 20 in
    /// all".
    /// </summary>
    private string? ShortList(ICollection items)
    {
        var parts = new List<string>();
        foreach (var item in items)
        {
            if (parts.Count == MostItems)
            {
                parts.Add($"... {items.Count} in all");
                break;
            }

            if (Short(item) is not { } part) return null;
            parts.Add(part);
        }

        var line = $"[{string.Join(", ", parts)}]";
        return line.Length < 200 ? line : null;
    }

    private string? Link(EngineObject link)
    {
        if (link.IsDestroyed) return "nothing";
        // A path inside the described object is not used: for "toys/captain", a link to
        // "toys/captain#4" goes on to the cases below, while "toys/captain2" or the object itself
        // is given by path, which also stops the recursion there.
        if (store?.PathOf(link) is { } path && store.PathOf(whole) is var own
            && (own is null || !path.StartsWith(own + "#", StringComparison.Ordinal))) return $"-> {path}";
        // Null makes Long write the asset out in full at its first mention.
        if (link is Asset asset) return told.Contains(asset) ? $"-> {asset.Name}, see above" : null;
        return $"-> {TreeOrder.PathOf(link)} ({link.GetType().Name})";
    }

    /// <summary>
    /// The invariant culture keeps the decimal point the same on every machine. Links get here only
    /// as fields within a struct, since Short handles the others first.
    /// </summary>
    private static string Plain(object value) => value switch
    {
        Vector2 v => string.Create(CultureInfo.InvariantCulture, $"{v.X}, {v.Y}"),
        Vector3 v => string.Create(CultureInfo.InvariantCulture, $"{v.X}, {v.Y}, {v.Z}"),
        Vector4 v => string.Create(CultureInfo.InvariantCulture, $"{v.X}, {v.Y}, {v.Z}, {v.W}"),
        Color color => $"#{color.ToHtml(withOpacity: color.A < 1)}",
        EngineObject link => $"-> {link.Name}",
        IConvertible or Enum => Convert.ToString(value, CultureInfo.InvariantCulture)!,
        _ => Parts(value),
    };

    /// <summary>
    /// Takes private fields too, and writes "-" for null. Nested structs run on in the same line
    /// without brackets, as Plain calls back here for them.
    /// </summary>
    private static string Parts(object value) =>
        string.Join(", ", value.GetType().GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic)
        .Select(field => $"{RecordLayout.PlainName(field)} {(field.GetValue(value) is { } part ? Plain(part) : "-")}"));

    private void Line(int depth, string line) => text.Append(' ', depth * 2).AppendLine(line);
}
