// Draws a picture's shape in plain red or plain blue. Where a red and a blue one are added
// up to both colours, the two pictures really touch.
precision mediump float;

uniform sampler2D u_texture;
uniform int u_color_red;        // 0 or 255
uniform int u_color_blue;

varying vec2 v_texCoord;

void main()
{
    gl_FragColor = vec4(float(u_color_red) / 255.0, 0.0, float(u_color_blue) / 255.0, 1.0) * texture2D(u_texture, v_texCoord).a;
}
