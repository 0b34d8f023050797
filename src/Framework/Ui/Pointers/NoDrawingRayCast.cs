/// <summary>Cannot be seen, and catches touches.</summary>
public class NoDrawingRayCast : TouchArea;
