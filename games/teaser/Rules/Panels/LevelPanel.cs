/*
 * Builds a grid with one tile for each level and lets the player enter those that are open. The
 * tiles are made from a template that arrives later, and each is named by its number, which
 * OnButtonClick turns back into a level. Show sets the state of the tiles by comparing their index
 * with Saved.PassedIndex, and has OnUpdate scroll once to the current place. content has to be
 * bound before InitComponents runs.
 */
using System.Globalization;
using KeshPuzzlewick.Plugins.Corvid.XodaCore.ResourceManager;
using KeshPuzzlewick.SampleFrame02.Scripts.Base.Manager.Manager;
using KeshPuzzlewick.SampleFrame02.Scripts.Componet;
using KeshPuzzlewick.SampleFrame02.Scripts.UI.UI;
using KeshPuzzlewick.Scripts.Common;

namespace KeshPuzzlewick.Scripts.UI;

/// <summary>All questions. Those that were answered can be played again, the next one trembles, the others are locked.</summary>
public sealed class LevelPanel : SpokenPanel
{
    /// <summary>
    /// The values serve as positions: they choose the child of a tile that is shown and the name in
    /// Pictures, so these orders must agree.
    /// </summary>
    private enum State
    {
        Passed,
        Current,
        Locked,
    }

    private static readonly string[] Pictures = ["Tex_Blue", "Tex_Yellow", "Tex_Gray"];

    public GridLayout? content;

    /// <summary>
    /// True once the list has been scrolled. Show clears it, so the scrolling is done once for each
    /// showing.
    /// </summary>
    private bool updateScb;

    public override void InitComponents()
    {
        if (content == null)
        {
            Log.Error("not bind content");
            return;
        }

        FindComponent<Scrollbar>();
        ResMgr.Instance.LoadAsync<SceneObject>("UI/LevelItem", template =>
        {
            if (template == null) return;
            for (var number = 1; number <= LevelMgr.Instance.MaxLevel; number++)
            {
                var tile = World.Instantiate(template, content.Transform);
                tile.Name = number.ToString(CultureInfo.InvariantCulture);
                var parts = tile.Add<ComponentMgr>();
                parts.AddComponent(new ShakedComp(parts, true) { Enable = false, strength = 4 });
            }

            // Called only now, so that the collecting and the first writing of texts find the
            // tiles in place.
            base.InitComponents();
        });
    }

    public override void RefreshI18n(LanguageType language)
    {
        Write("Txt_Title", Word("Quiz"));
        WriteAll("Txt_Index", number => $"{Word("Quiz")}{number + 1}");
    }

    public override void Show(object? info)
    {
        Panels.Hide(UIDefine.TopBarPanel);
        Enter();
        updateScb = false;
        ReFresh();
        ShowBanner(GameDataMgr.AD_Banner02);
    }

    /// <summary>
    /// With PassedIndex 3 the levels 1 to 3 are passed, level 4 is current and the rest are locked.
    /// While there are no tiles yet the loop does nothing.
    /// </summary>
    public override void ReFresh()
    {
        if (content == null) return;
        for (var i = 0; i < content.Transform.ChildCount; i++)
            ChangeState(i, i.CompareTo(Saved.PassedIndex) switch { < 0 => State.Passed, 0 => State.Current, _ => State.Locked });
    }

    public override void OnButtonClick(string name)
    {
        if (name == "Btn_Return")
        {
            PaceAdverts();
            Panels.Hide(UIDefine.LevelPanel);
            Panels.OpenImmediately<MainPanel>(UIDefine.MainPanel, UILayer.mid);
            Saved.SignTipEvent();
        }
        else if (int.TryParse(name, out var level))
        {
            LevelMgr.Instance.Open(level);
            Panels.Hide(UIDefine.LevelPanel);
            Panels.OpenSafe<GamePanel>(UIDefine.GamePanel, UILayer.mid);
        }

        Click();
    }

    /// <summary>
    /// After 25 of 100 levels the position is 0.75, counted down from 1 at the start of the list.
    /// Without the cast to float the division would drop to 0.
    /// </summary>
    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (updateScb) return;
        updateScb = true;
        // Only then it is known how long the list is.
        Layouts.Rebuild(Transform);
        // Not by the bar itself: until the list is seen that stands at its end, and would not move there.
        if (GetUIComponent<Scrollbar>("Scrollbar Vertical")?.GetAbove<ScrollView>() is { } list)
            list.VerticalPosition = 1 - Saved.PassedIndex / (float)LevelMgr.Instance.MaxLevel;
    }

    private void ChangeState(int index, State state)
    {
        var tile = content!.Transform[index];
        for (var i = 0; i < 3; i++) tile[i].Object.SetActive(i == (int)state);
        tile.Object.Get<Button>()!.IsInteractive = state != State.Locked;
        var shake = tile.Object.Get<ComponentMgr>()!.GetComponentInCM<ShakedComp>()!;
        shake.Enable = state == State.Current;
        if (shake.Enable) shake.Shaked();
        else shake.Stop();
        ResMgr.Instance.LoadAsync<Texture>("Texture/" + Pictures[(int)state], picture =>
        {
            // The tile can be gone by the time its picture arrives.
            if (picture != null && !tile.IsDestroyed) tile.Object.Get<Image>()!.Sprite = new(picture);
        });
    }
}
