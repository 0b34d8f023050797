/*
 * Serves the news as JSON, counts likes and draws toys as PNG pictures. Titles and texts are
 * fixed; likes start from the numbers given there and grow in memory only, so a new instance
 * begins with them again. The JSON refers to its pictures by addresses under /portraits/, which
 * another route here answers from the content's assets.
 */
using System.Collections.Concurrent;
using System.Globalization;

namespace Client.Service;

/// <summary>What is new in the camp, with pictures, and how many players like it.</summary>
public sealed class Notices : Feature
{
    /// <summary>The newest first; they keep their numbers.</summary>
    private static readonly (int Id, string Title, string Text, string Picture, int Likes)[] All =
    [
        (3, "Lost: one duck", "It was last seen on a lily pad. It answers to the name of Gerald.", "duck", 12),
        (2, "A new radio", "You can now talk to the camp next door: the Tin-can Phone is in the workshop.", "tin can", 7),
        (1, "Welcome to the camp", "The toys have put up their tents. Come and play with them!", "tent", 31),
    ];

    private static readonly Lazy<AssetStore> Art = new(() => new(Folders.Default.Content));

    private readonly ConcurrentDictionary<int, int> likes = new(All.Select(notice => KeyValuePair.Create(notice.Id, notice.Likes)));

    public override void Open(LocalService service)
    {
        service.On("/notices.json", visit => visit.SendJson(All.Select(notice => new
        {
            id = notice.Id, title = notice.Title, text = notice.Text, likes = likes[notice.Id], picture = service.At($"/portraits/{notice.Picture}.png"),
        })), "what is new");
        service.On("/notices/like", visit => Like(visit.Text) is { } count ? visit.Send($"{count}") : visit.Fail(404),
            "takes the id of a notice in a form, and tells who else likes it");
        service.On("/portraits/*", visit => Draw(Path.GetFileNameWithoutExtension(visit.Path)) is { } picture ? visit.Send(picture, "image/png")
            : visit.Fail(404), "a toy as a picture: /portraits/duck.png");
    }

    /// <summary>
    /// "id=2" raises 7 likes to 8 and returns 8. Signs, spaces and unknown ids give null, which
    /// becomes a 404, so no form can add an entry.
    /// </summary>
    private int? Like(string form) =>
        int.TryParse(form.Replace("id=", ""), NumberStyles.None, CultureInfo.InvariantCulture, out var id) && likes.ContainsKey(id)
            ? likes.AddOrUpdate(id, 1, (_, count) => count + 1)
            : null;

    private static byte[]? Draw(string toy)
    {
        // Visits run side by side and all instances share this store, so the lock lets one at a
        // time load from it.
        lock (Art)
            return Art.Value.Has("portraits/" + toy) ? PictureFile.Write(Art.Value.Get<Sprite>("portraits/" + toy).Texture!) : null;
    }
}
