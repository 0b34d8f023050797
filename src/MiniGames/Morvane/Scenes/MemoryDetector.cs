/*
 * Reports as text which objects a scene holds and who listens to its events. MemoryReport opens a
 * writer on the file, then lists the objects still waiting for a pass, those being updated, and
 * the handlers of each event type. Both halves give single entries first and counts after them.
 * The containers and the loop are only read.
 */
using System.Text;

namespace Morvane;

public interface IMemoryDetector
{
    /// <summary>Writes down who lives in the scene, and who listens to what: whoever was forgotten stands there too.</summary>
    void MemoryReport(string filePath);
}

/// <param name="type">The class of an object.</param>
public sealed class SceneObjectDetail(Type type)
{
    public readonly Type type = type;
    public readonly string desc = $"Type:{type.Name}";
}

/// <inheritdoc cref="IMemoryDetector"/>
public sealed class MemoryDetector(IReadOnlyList<SceneObject> preContainer, UpdateContainer updateContainer, EventLoop loop)
    : IMemoryDetector
{
    public void MemoryReport(string filePath) => File.Replace(filePath, file =>
    {
        // Asked of the provider itself, since .NET knows this encoding by name only after the
        // provider is registered. The writer flushes when the lambda ends and leaves the stream
        // open for its caller.
        using var fs = new StreamWriter(file, CodePagesEncodingProvider.Instance.GetEncoding("GB2312")!, leaveOpen: true);
        fs.NewLine = "\r\n";
        WriteObjects(fs);
        WriteEvents(fs);
    });

    private void WriteObjects(TextWriter fs)
    {
        var waiting = preContainer.Index().ToList();
        var held = new List<(int Index, SceneObject Item)>();
        // Here the number printed is the object's own UpdateSlot; for waiting objects it is the
        // position in the list.
        foreach (var one in updateContainer) held.Add((one.UpdateSlot, one));
        foreach (var (title, all) in new[] { ("PreContainer", waiting), ("UpdateContainer", held) })
        {
            fs.WriteLine(title + ":");
            foreach (var (place, one) in all) fs.WriteLine($"[{place}]:{new SceneObjectDetail(one.GetType()).desc}");
            fs.WriteLine();
        }

        foreach (var (title, all) in new[] { ("PreContainer", waiting), ("UpdateContainer", held) })
        {
            fs.WriteLine(title + "统计信息：");
            foreach (var kind in all.GroupBy(one => one.Item.GetType())) fs.WriteLine($"Type:{kind.Key.Name} Count:{kind.Count()}");
            fs.WriteLine();
        }
    }

    private void WriteEvents(TextWriter fs)
    {
        fs.WriteLine("EventLoop：");
        foreach (var (type, handlers) in loop.Known)
        {
            fs.WriteLine($"EventType : {type.FullName}");
            var place = 0;
            // Counts from 0 again for each event type. A handler without a target, such as a
            // static method, leaves the type blank.
            foreach (var handler in handlers)
                fs.WriteLine($"[{place++}] Type:{handler.Target?.GetType().FullName} Method:{handler.Method.Name}");
            fs.WriteLine();
        }

        fs.WriteLine("EventLoop统计信息：");
        foreach (var (type, handlers) in loop.Known) fs.WriteLine($"EventType:{type.FullName} Count:{handlers.Count}");
        fs.WriteLine();
    }
}
