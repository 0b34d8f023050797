namespace Content;

// For the many.
public sealed partial class Place
{
    /// <summary>A toy that moves in one piece; see <see cref="Kit.FlipBook"/>.</summary>
    /// <param name="first">What it does until it is told something else.</param>
    public Place FlipBook(FlipPictures pictures, string first) => Group(pictures.Name)
        .With<MeshRenderer>(shown => shown.Material = art.Get<Material>("materials/lit"))
        .With<FlipBook>(book => (book.Pictures, book.First) = (pictures, first));

    public FlipPictures Photograph(string toy, params IEnumerable<string> motions) =>
        new() { Name = toy, Toy = art.Get<SceneObject>($"toys/{toy}"), Motions = [.. motions.Select(MotionOf)] };
}
