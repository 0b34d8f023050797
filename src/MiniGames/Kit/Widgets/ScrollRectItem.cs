namespace UI.UiExtendMini;

/// <summary>The same as the client's, under the name by which games ask for it.</summary>
public sealed class ScrollRectItem : UiExtend.ScrollRectItem;
