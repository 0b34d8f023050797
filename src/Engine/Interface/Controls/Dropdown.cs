namespace Engine;

/// <summary>One of several texts, chosen from a list that opens.</summary>
public class Dropdown : Selectable, IPointerClick, ISubmit, ICancel
{
    private const float Margin = 12;

    [Stored] private int value;

    /// <summary>Shows the chosen one.</summary>
    public Text? Caption;

    /// <summary>The list, switched off; copied when it opens. It holds a <see cref="ScrollView"/> or not.</summary>
    public Rectangle? Template;

    /// <summary>One row within the list, with a text below it. Copied for each option.</summary>
    public Toggle? Row;

    public List<string> Options = [];
    public EventList<int> Changed = new();

    private SceneObject? list;
    private SceneObject? blocker;

    public int Value
    {
        get => value;
        set => Set(value, tells: true);
    }

    public bool IsOpen => list != null;

    /// <summary>Without telling anybody.</summary>
    public void Show(int newValue) => Set(newValue, tells: false);

    /// <summary>Call it after changing one of the options.</summary>
    public void ShowCaption()
    {
        if (Caption != null) Caption.Content = value >= 0 && value < Options.Count ? Options[value] : "";
    }

    public virtual void OnPointerClick(PointerEvent pointer) => Open();

    public virtual void OnSubmit() => Open();

    public virtual void OnCancel() => Close();

    public void Open()
    {
        if (IsOpen || !CanBeUsed || Template == null || Row == null) return;
        var top = Object.GetAbove<Canvas>()!.Root;
        list = World.Instantiate(Template.Object, Template.Parent);
        list.Name = "List";
        var row = SamePlace(Row, Template.Transform, list.Transform);
        for (var i = 0; i < Options.Count; i++) AddRow(row, i);
        row.Object.DestroyNow();

        // The list lies above everything, and a touch beside it closes it.
        blocker = World.Create("Blocker", top.Transform, typeof(TouchArea), typeof(Button));
        ((Rectangle)blocker.Transform).Fill();
        blocker.Get<Button>()!.Clicked.Add(Close);
        list.Transform.SetParent(top.Transform);
        list.SetActive(true);
        Layouts.Rebuild(list.Transform);
        var place = (Rectangle)list.Transform;
        KeepInside(place, top.Rectangle);
        if (place.Height > top.Rectangle.Height) LetScroll(place, blocker);
    }

    public void Close()
    {
        if (list != null) list.Destroy();
        if (blocker != null) blocker.Destroy();
        list = null;
        blocker = null;
    }

    protected override void OnChanged()
    {
        base.OnChanged();
        ShowCaption();
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        Close();
    }

    protected virtual void Fill(Toggle row, int option)
    {
        if (row.Object.GetBelow<Text>(true) is var text && text != null) text.Content = Options[option];
    }

    private void AddRow(Toggle template, int option)
    {
        var row = World.Instantiate(template, template.Transform.Parent);
        row.Object.Name = $"Row {option}";
        row.Object.SetActive(true);
        row.Show(option == value);
        Fill(row, option);
        row.Changed.Add(_ =>
        {
            Value = option;
            Close();
        });
    }

    /// <summary>A list that would reach below the screen moves up.</summary>
    private static void KeepInside(Rectangle list, Rectangle screen)
    {
        var low = screen.ToLocal(list.ToWorld(new(list.Area.Min, 0))).Y - Margin;
        if (low < screen.Area.Y) list.Position += screen.VectorToWorld(new(0, screen.Area.Y - low, 0));
    }

    /// <summary>One that is higher than the screen begins near the chosen option, and is drawn up and down.</summary>
    private void LetScroll(Rectangle list, SceneObject screen)
    {
        list.SetParent(screen.Transform);
        var view = screen.Add<ScrollView>();
        view.Content = list;
        view.IsHorizontal = false;
        view.VerticalPosition = 1 - value / MathF.Max(1, Options.Count - 1);
    }

    /// <summary>The same place in a copy of a tree.</summary>
    private static T SamePlace<T>(T part, Transform tree, Transform copy) where T : Component
    {
        var way = new Stack<int>();
        for (var place = part.Transform; place != tree; place = place.Parent!) way.Push(place.SiblingIndex);
        foreach (var index in way) copy = copy[index];
        return copy.Object.Get<T>()!;
    }

    private void Set(int wanted, bool tells)
    {
        wanted = Math.Clamp(wanted, 0, Math.Max(0, Options.Count - 1));
        if (value == wanted) return;
        value = wanted;
        ShowCaption();
        if (tells) Changed.Raise(value);
    }
}
